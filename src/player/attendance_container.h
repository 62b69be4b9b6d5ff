#pragma once

#include "common/date_time.h"
#include "common/tables/event_rows.h"
#include "data/container_base.h"

namespace ServerParameter {
struct Attendance;
}

// How far the player is on a calendar of daily presents.
class AttendanceData : public TableData<int32_t, DSAttendance> {
public:
    static std::unique_ptr<AttendanceData> Create(int32_t key, int32_t day, int32_t extra,
                                                  DateTime lastAttendanceRewardDate);
    // One that was never claimed.
    static std::unique_ptr<AttendanceData> Create(int32_t key) {
        return Create(key, 1, 1, DateTime::FromDate(1970, 1, 1));
    }

    bool WasClaimed() const { return m_lastAttendanceRewardDate > DateTime::FromDate(1970, 1, 1); }
    bool IsNewDay() const;     // of the game, since the last claim
    bool IsBeyondEnd() const;  // all days are taken; never true of a calendar that repeats
    bool HasDaysLeft() const;  // some aren't taken, and its time isn't over
    bool HasTomorrow() const;  // nor will it be by then
    bool HasToday() const { return IsNewDay() && HasDaysLeft(); }
    bool HasExtra() const;   // the second presents are bought,
    bool OwesExtra() const;  // and some of them wait, for as long as it takes
    bool IsDue() const { return OwesExtra() || HasToday(); }

    DateTime m_lastAttendanceRewardDate;       // 1970 for never
    int32_t m_day = 0;                         // the next to take
    int32_t m_extra = 0;                       // the next whose extra present is to be taken
    RowList<DSAttendance_Setting> m_settings;  // the days
};

// The player's calendars. They come from the server at every sign-in.
class AttendanceContainer : public ContainerBase<int32_t, AttendanceData> {
public:
    void Load(const std::vector<ServerParameter::Attendance>& datas);
    // When a calendar goes, unless it still owes something.
    static std::optional<DateTime> ExpiryOf(const DSAttendance& calendar);
    static bool IsOver(const DSAttendance& calendar, DateTime now);
    // The player's record of a calendar, or null while they have to buy it first.
    static const AttendanceData* Unlocked(int32_t attendanceID);
};

namespace UserData {
extern std::shared_ptr<AttendanceContainer> UserAttendance;
}
