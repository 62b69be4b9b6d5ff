/*
 * Works out what a player can still claim on the attendance calendars. Load rebuilds the records
 * from the server's data, and their questions then weigh the day counters against the calendar's
 * length, its end and the purchases in PurchaseRecord. The time checks get the end from ExpiryOf
 * by way of IsOver.
 */
#include "player/attendance_container.h"

#include "common/account/calendars.h"
#include "common/wire/server_parameter.h"
#include "data/signed_in.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"
#include "player/purchase_record.h"
#include "player/user_data.h"

std::shared_ptr<AttendanceContainer> UserData::UserAttendance = OfPlayer(UserAttendance);

std::unique_ptr<AttendanceData> AttendanceData::Create(int32_t key, int32_t day, int32_t extra,
                                                       DateTime lastAttendanceRewardDate) {
    auto attendance = std::make_unique<AttendanceData>();
    attendance->Setup(key);
    attendance->m_day = day;
    attendance->m_extra = extra;
    attendance->m_lastAttendanceRewardDate = lastAttendanceRewardDate;
    attendance->m_settings = RowsOf<DSAttendance_Setting>(key);
    return attendance;
}

bool AttendanceData::IsNewDay() const { return UserData::DailyContentsResetCheck(m_lastAttendanceRewardDate); }

// m_day is the next day to take, so with 7 days a value of 7 is still open and only 8 is beyond
// the end.
bool AttendanceData::IsBeyondEnd() const { return Data->Repeat == 0 && m_day > LastDayOf(Key); }

bool AttendanceData::HasDaysLeft() const { return !IsBeyondEnd() && !AttendanceContainer::IsOver(*Data, Now()); }

// Asks about the start of the next game day, not 24 hours from now. A calendar that ends at
// exactly that moment has no tomorrow.
bool AttendanceData::HasTomorrow() const {
    return !IsBeyondEnd() && !AttendanceContainer::IsOver(*Data, BeginningOfGameDay(Now()).AddDays(1));
}

bool AttendanceData::HasExtra() const {
    return Data->ExtraRewardUnlockProductID != 0 && PurchaseRecord::Has(Data->ExtraRewardUnlockProductID);
}

// With m_day 4 and m_extra 2, the extra presents of days 2 and 3 wait. The calendar's end is left
// out on purpose, so they can be collected after it.
bool AttendanceData::OwesExtra() const { return HasExtra() && m_extra < m_day; }

void AttendanceContainer::Load(const std::vector<ServerParameter::Attendance>& datas) {
    Clear();
    for (const ServerParameter::Attendance& data : datas)
        Add(AttendanceData::Create(data.attendanceID, data.day, data.extra,
                                   DateTime::FromText(data.lastAttendanceRewardDate)));
}

std::optional<DateTime> AttendanceContainer::ExpiryOf(const DSAttendance& calendar) {
    const auto* bought = PurchaseRecord::Data.Find(calendar.UnlockProductID);
    return EndOf(calendar, UserData::RegDate, bought ? std::optional(bought->LastPurchase) : std::nullopt);
}

bool AttendanceContainer::IsOver(const DSAttendance& calendar, DateTime now) {
    const auto end = ExpiryOf(calendar);
    // No end date means that it doesn't run out; the end itself already counts as over.
    return end && *end <= now;
}

const AttendanceData* AttendanceContainer::Unlocked(int32_t attendanceID) {
    const AttendanceData* record = UserData::UserAttendance->Get(attendanceID);
    const int32_t productID = record ? record->Data->UnlockProductID : 0;
    // A missing record also gives product 0 and so comes back as null, like a locked one.
    return productID == 0 || PurchaseRecord::Has(productID) ? record : nullptr;
}
