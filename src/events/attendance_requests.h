/*
 * Requests that claim a calendar's day, handing over what was given, or buy a day pass.
 */
#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/given_items.h"
#include "net/web_task.h"

// Calendars.
namespace WebRequestAPI {
WebTask AttendanceCheck(int32_t attendanceID, Callback<void(const Items& given)> callback);
WebTask AttendanceDayPass(int32_t attendanceID);
}  // namespace WebRequestAPI
