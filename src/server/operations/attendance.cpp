#include <algorithm>

#include "common/account/calendars.h"
#include "common/game_day.h"
#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/attendance_operations.h"
#include "server/calendars.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
using Record = ServerParameter::Attendance;

const DSAttendance& CalendarOf(int32_t id) {
    const auto* calendar = RowOf<DSAttendance>(id);
    if (!calendar) throw Refusal("There is no such calendar.");
    return *calendar;
}

DateTime LastClaim(const Record& record) { return DateTime::FromText(record.lastAttendanceRewardDate); }

// Today's, and one that was paid for on an earlier day. The pass has moved the last claim a day back.
int32_t DaysDue(const Call& call, const Record& record) {
    if (!IsAnotherGameDay(LastClaim(record), call.now)) return 0;
    const bool isPaid = std::ranges::count(call.player.paidDays, record.attendanceID) != 0;
    return isPaid && IsAnotherGameDay(LastClaim(record).AddDays(1), call.now) ? 2 : 1;
}

WebResponse::AttendanceCheck ReplyWith(const Record& record, std::vector<ServerParameter::Item> given = {}) {
    return {{}, std::move(given), record.lastAttendanceRewardDate, record.day, record.extra};
}

// Gives what is due, and all second presents that are owed to whoever has bought them. These wait for a later purchase,
// too, and don't end with the calendar. When there is nothing to give, the game hears how things stand.
WebResponse::AttendanceCheck AttendanceCheck(Call& call, const WebRequest::AttendanceCheck& request) {
    const DSAttendance& calendar = CalendarOf(request.attendanceID);
    if (GameUtil::IsSameWord(calendar.Type, "relay") && calendar.UnlockProductID != 0 &&
        !FindRecord(call.account, calendar.UnlockProductID))
        throw Refusal("This calendar has to be bought first.");
    Record& record = RecordOf(call, calendar.Key());
    std::vector<ServerParameter::Item> given;
    const int32_t days = HasDaysLeft(call, calendar, record) ? DaysDue(call, record) : 0;
    if (days > 0) given = TakeDays(call, record, days);
    std::ranges::move(TakeSecondPresents(call, calendar, record, record.day), std::back_inserter(given));
    if (calendar.Repeat != 0 && record.day > LastDayOf(calendar.Key())) record.day = record.extra = 1;
    GrantItems(call, given);
    return ReplyWith(record, std::move(given));
}

// For whoever can't wait for tomorrow: its present can be taken today.
WebResponse::AttendanceCheck AttendanceDayPass(Call& call, const WebRequest::AttendanceDayPass& request) {
    const DSAttendance& calendar = CalendarOf(request.attendanceID);
    Record& record = RecordOf(call, calendar.Key());
    if (!HasDaysLeft(call, calendar, record)) throw Refusal("No day of this calendar is left.");
    if (DaysDue(call, record) > 0) throw Refusal("Today's present is still there.");
    TakeCost(call, GameSetting::Int("AttendanceDayPassItemID"), GameSetting::Amount("AttendanceDayPassItemCount"));
    // The clock may have been set back since that claim.
    record.lastAttendanceRewardDate = std::min(LastClaim(record), call.now).AddDays(-1).ToText();
    call.player.paidDays.push_back(record.attendanceID);
    return ReplyWith(record);
}
const Operation check(AttendanceCheck);
const Operation dayPass(AttendanceDayPass);
}  // namespace
