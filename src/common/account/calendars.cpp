/*
 * Works out how long attendance calendars run and gives bought ones their first record, from the
 * tables and the account alone.
 */
#include "common/account/calendars.h"

#include <algorithm>

#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"

int32_t LastDayOf(int32_t attendanceID) {
    // The days may come in any order; without rows the answer is 0.
    int32_t last = 0;
    for (const DSAttendance_Setting& day : RowsOf<DSAttendance_Setting>(attendanceID)) last = std::max(last, day.Day);
    return last;
}

std::optional<DateTime> EndOf(const DSAttendance& calendar, DateTime registration, std::optional<DateTime> purchase) {
    if (calendar.ExpiredDays == 0) return std::nullopt;
    // A purchase takes precedence over the registration: 28 days from a purchase on 10 March end
    // on 7 April, however early the player came.
    return purchase.value_or(registration).AddDays(calendar.ExpiredDays);
}

ServerParameter::Attendance NeverClaimed(int32_t attendanceID) {
    // Filled by position, so this depends on the order of the fields in Attendance.
    return {attendanceID, 1, 1, DateTime::FromDate(1970, 1, 1).ToText()};
}

void OpenBoughtCalendars(WebResponse::UserAccount& account) {
    const auto has = [](const auto& records, int32_t id, auto member) {
        return std::ranges::find(records, id, member) != records.end();
    };
    const auto isBought = [&](int32_t productID) {
        return has(account.userPurchaseRecord, productID, &ServerParameter::PurchaseRecord::productId);
    };
    // Either product is enough. A calendar that has a record is passed over, so its progress stays
    // and a second call adds nothing.
    for (const DSAttendance& calendar : TableDataManager::TableOf<DSAttendance>())
        if ((isBought(calendar.UnlockProductID) || isBought(calendar.ExtraRewardUnlockProductID)) &&
            !has(account.userAttendance, calendar.Key(), &ServerParameter::Attendance::attendanceID))
            account.userAttendance.push_back(NeverClaimed(calendar.Key()));
}
