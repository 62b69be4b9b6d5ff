/*
 * Hands out the presents of attendance calendars and moves the player's record past what was
 * given. A record keeps two marks: `day` is the next day to take, `extra` the day before which
 * second presents were given. TakeDays and TakeSecondPresents each collect the days from their
 * mark up to a new one and store the new one, so a repeated call finds an empty range.
 * SendWhatCalendarsOwe runs both for calendars that are over.
 */
#include "server/calendars.h"

#include <algorithm>

#include "common/account/calendars.h"
#include "common/find_in.h"
#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "server/letters.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
using Items = std::vector<ServerParameter::Item>;
using Record = ServerParameter::Attendance;

// Without an end a calendar is never over; the moment of the end itself already counts as over.
bool IsOver(const Call& call, const DSAttendance& calendar) {
    const auto* bought = FindRecord(call.account, calendar.UnlockProductID);
    const auto end = EndOf(calendar, DateTime::FromText(call.account.regDate),
                           bought ? std::optional(DateTime::FromText(bought->lastPurchase)) : std::nullopt);
    return end && *end <= call.now;
}

bool HasBought(const Call& call, int32_t productID) { return productID != 0 && FindRecord(call.account, productID); }

// Of the days from the first up to the last, which doesn't count.
Items PresentsOf(int32_t attendanceID, int32_t first, int32_t last, int32_t DSAttendance_Setting::* package) {
    Items presents;
    // Rows are chosen by their Day, so a day without a row gives nothing, and several rows of one
    // day all count.
    for (const DSAttendance_Setting& day : RowsOf<DSAttendance_Setting>(attendanceID))
        if (day.Day >= first && day.Day < last)
            std::ranges::move(ContentsOf(day.*package), std::back_inserter(presents));
    return presents;
}
}  // namespace

Record& RecordOf(Call& call, int32_t attendanceID) {
    auto& records = call.account.userAttendance;
    Record* known = FindIn(records, attendanceID, &Record::attendanceID);
    return known ? *known : records.emplace_back(NeverClaimed(attendanceID));
}

bool HasDaysLeft(const Call& call, const DSAttendance& calendar, const Record& record) {
    return record.day <= LastDayOf(calendar.Key()) && !IsOver(call, calendar);
}

Items TakeDays(Call& call, Record& record, int32_t count) {
    const int32_t first = record.day;
    // With a last day of 7, a record at 6 and a count of 5, this is min(11, 8) = 8: days 6 and 7
    // are given, and 8 tells HasDaysLeft that none are left.
    record.day = std::min(first + count, LastDayOf(record.attendanceID) + 1);
    record.lastAttendanceRewardDate = call.now.ToText();
    std::erase(call.player.paidDays, record.attendanceID);
    return PresentsOf(record.attendanceID, first, record.day, &DSAttendance_Setting::PackageID);
}

Items TakeSecondPresents(const Call& call, const DSAttendance& calendar, Record& record, int32_t last) {
    // The mark stays where it is until the product is bought, so a late purchase still brings the
    // earlier days.
    if (!HasBought(call, calendar.ExtraRewardUnlockProductID)) return {};
    const int32_t first = record.extra;
    // The mark never goes back: with `extra` at 5 and `last` at 3 the range is empty and 5 stays.
    record.extra = std::max(first, last);
    return PresentsOf(record.attendanceID, first, last, &DSAttendance_Setting::ExtraPackageID);
}

void SendWhatCalendarsOwe(Call& call) {
    for (Record& record : call.account.userAttendance) {
        const auto* calendar = RowOf<DSAttendance>(record.attendanceID);
        if (!calendar || !IsOver(call, *calendar)) continue;
        // One past the last day serves as a count that TakeDays cuts to what is left, and as the
        // end of the range for second presents.
        const int32_t days = LastDayOf(calendar->Key()) + 1;
        Items owed;
        if (HasBought(call, calendar->UnlockProductID))
            owed = TakeDays(call, record, days);
        else if (std::ranges::count(call.player.paidDays, record.attendanceID) != 0)
            owed = TakeDays(call, record, 1);
        std::ranges::move(TakeSecondPresents(call, *calendar, record, days), std::back_inserter(owed));
        if (!owed.empty())
            SendLetter(call.player,
                       {.title = TitleOf(calendar->Title_), .expire = DateTime::Max().ToText(), .items = owed},
                       call.now);
    }
}
