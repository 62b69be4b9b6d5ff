#include <algorithm>

#include "common/account/calendars.h"
#include "common/find_in.h"
#include "common/game_day.h"
#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
using Record = ServerParameter::Attendance;

const DSAttendance& CalendarOf(int32_t id) {
    const auto* calendar = TableDataManager::TableOf<DSAttendance>().Find(id);
    if (!calendar) throw Refusal("There is no such calendar.");
    return *calendar;
}

Record& RecordOf(Call& call, int32_t id) {
    auto& records = call.account.userAttendance;
    Record* known = FindIn(records, id, &Record::attendanceID);
    return known ? *known : records.emplace_back(NeverClaimed(id));
}

bool HasBought(const Call& call, int32_t productID) { return productID != 0 && FindRecord(call.account, productID); }

bool IsNewDay(const Call& call, const Record& record) {
    return IsAnotherGameDay(DateTime::FromText(record.lastAttendanceRewardDate), call.now);
}

bool HasDaysLeft(const Call& call, const Record& record) {
    const DSAttendance& calendar = CalendarOf(record.attendanceID);
    const auto* bought = FindRecord(call.account, calendar.UnlockProductID);
    const auto end = EndOf(calendar, DateTime::FromText(call.account.regDate),
                           bought ? std::optional(DateTime::FromText(bought->lastPurchase)) : std::nullopt);
    return record.day <= LastDayOf(calendar.Key()) && (!end || *end > call.now);
}

WebResponse::AttendanceCheck ReplyWith(const Record& record, std::vector<ServerParameter::Item> given = {}) {
    return {{}, std::move(given), record.lastAttendanceRewardDate, record.day, record.extra};
}

// Gives today's present, and all second presents that are owed to whoever has bought them. These wait for a later
// purchase, too, and don't end with the calendar. When there is nothing to give, the game hears how things stand.
WebResponse::AttendanceCheck AttendanceCheck(Call& call, const WebRequest::AttendanceCheck& request) {
    const DSAttendance& calendar = CalendarOf(request.attendanceID);
    if (GameUtil::IsSameWord(calendar.Type, "relay") && calendar.UnlockProductID != 0 &&
        !HasBought(call, calendar.UnlockProductID))
        throw Refusal("This calendar has to be bought first.");
    Record& record = RecordOf(call, calendar.Key());
    const auto days = TableDataManager::TableOf<DSAttendance_Setting>().Find(calendar.Key());
    const int32_t last = LastDayOf(calendar.Key());
    std::vector<ServerParameter::Item> given;
    const auto give = [&](int32_t packageID) { std::ranges::copy(ContentsOf(packageID), std::back_inserter(given)); };

    if (HasDaysLeft(call, record) && IsNewDay(call, record)) {
        for (const DSAttendance_Setting& day : days)
            if (day.Day == record.day) give(day.PackageID);
        ++record.day;
        record.lastAttendanceRewardDate = call.now.ToText();
    }
    if (HasBought(call, calendar.ExtraRewardUnlockProductID)) {
        for (const DSAttendance_Setting& day : days)
            if (day.Day >= record.extra && day.Day < record.day) give(day.ExtraPackageID);
        record.extra = record.day;
    }
    if (calendar.Repeat != 0 && record.day > last) record.day = record.extra = 1;
    GrantItems(call, given);
    return ReplyWith(record, std::move(given));
}

// For whoever can't wait for tomorrow: its present can be taken today.
WebResponse::AttendanceCheck AttendanceDayPass(Call& call, const WebRequest::AttendanceDayPass& request) {
    const DSAttendance& calendar = CalendarOf(request.attendanceID);
    Record& record = RecordOf(call, calendar.Key());
    if (!HasDaysLeft(call, record)) throw Refusal("No day of this calendar is left.");
    if (IsNewDay(call, record)) throw Refusal("Today's present is still there.");
    TakeCost(call, GameSetting::Int("AttendanceDayPassItemID"), GameSetting::Amount("AttendanceDayPassItemCount"));
    record.lastAttendanceRewardDate = DateTime::FromText(record.lastAttendanceRewardDate).AddDays(-1).ToText();
    return ReplyWith(record);
}
const Operation check(AttendanceCheck);
const Operation dayPass(AttendanceDayPass);
}  // namespace
