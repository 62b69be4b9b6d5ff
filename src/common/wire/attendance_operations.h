/*
 * Describes the two attendance requests and the reply that they share. Both add an attendanceID to
 * SyncData and differ only in their path, so the same code can apply either answer.
 */
#pragma once

#include "common/wire/server_parameter.h"
#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// Calendars of daily presents.
namespace WebResponse {
struct AttendanceCheck : Response {
    std::vector<ServerParameter::Item> given;
    // Travels as text, so it has to be parsed before it can be compared with a DateTime.
    std::string lastAttendanceRewardDate;
    int32_t day = 0, extra = 0;
    FIELDS_AFTER(Response, given, lastAttendanceRewardDate, day, extra)
};
}  // namespace WebResponse

namespace WebRequest {
struct AttendanceCheck : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::AttendanceCheck>("api/v1/Attendance/AttendanceCheck");
    int32_t attendanceID = 0;
    FIELDS_AFTER(SyncData, attendanceID)
};

struct AttendanceDayPass : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::AttendanceCheck>("api/v1/Attendance/AttendanceDayPass");
    int32_t attendanceID = 0;
    FIELDS_AFTER(SyncData, attendanceID)
};
}  // namespace WebRequest
