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

    DateTime m_lastAttendanceRewardDate;       // 1970 for never
    int32_t m_day = 0;                         // the next to take
    int32_t m_extra = 0;                       // the next whose extra present is to be taken
    RowList<DSAttendance_Setting> m_settings;  // the days
};

// The player's calendars. They come from the server at every sign-in.
class AttendanceContainer : public ContainerBase<int32_t, AttendanceData> {
public:
    void Load(const std::vector<ServerParameter::Attendance>& datas);
};
