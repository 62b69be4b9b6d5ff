#include "player/attendance_container.h"

#include "common/wire/server_parameter.h"

std::unique_ptr<AttendanceData> AttendanceData::Create(int32_t key, int32_t day, int32_t extra,
                                                       DateTime lastAttendanceRewardDate) {
    auto attendance = std::make_unique<AttendanceData>();
    attendance->Setup(key);
    attendance->m_day = day;
    attendance->m_extra = extra;
    attendance->m_lastAttendanceRewardDate = lastAttendanceRewardDate;
    attendance->m_settings = TableDataManager::TableOf<DSAttendance_Setting>().Find(key);
    return attendance;
}

void AttendanceContainer::Load(const std::vector<ServerParameter::Attendance>& datas) {
    Clear();
    for (const ServerParameter::Attendance& data : datas)
        Add(AttendanceData::Create(data.attendanceID, data.day, data.extra,
                                   DateTime::FromText(data.lastAttendanceRewardDate)));
}
