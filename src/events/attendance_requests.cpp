/*
 * Sends the two requests about a calendar and copies the day, extra and last reward date from the
 * reply into the player's calendar. Both share TakeOver; listeners are told of the change after
 * the data is in place.
 */
#include "events/attendance_requests.h"

#include "common/account/calendars.h"
#include "common/tables/game_setting.h"
#include "common/wire/attendance_operations.h"
#include "core/changes.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/attendance_container.h"
#include "player/new_request.h"

namespace {
// Answers null when the player doesn't have the calendar, and then nothing is stored.
AttendanceData* TakeOver(int32_t attendanceID, const WebResponse::AttendanceCheck& reply) {
    AttendanceData* calendar = UserData::UserAttendance->Get(attendanceID);
    if (!calendar) return nullptr;
    calendar->m_day = reply.day;
    calendar->m_extra = reply.extra;
    calendar->m_lastAttendanceRewardDate = DateTime::FromText(reply.lastAttendanceRewardDate);
    return calendar;
}
}  // namespace

WebTask WebRequestAPI::AttendanceCheck(int32_t attendanceID, Callback<void(const Items& given)> callback) {
    auto request = NewRequest<WebRequest::AttendanceCheck>();
    request.attendanceID = attendanceID;
    return WebRequestManager::Instance().Request(
        request, [attendanceID, callback](const WebResponse::AttendanceCheck& reply) {
            AttendanceData* calendar = TakeOver(attendanceID, reply);
            // A repeating calendar starts over once the reply is past its last day: with 7 days,
            // day 8 becomes 1. Others keep the 8.
            if (calendar && calendar->Data->Repeat != 0 && calendar->m_day > LastDayOf(attendanceID))
                calendar->m_day = 1;
            callback(reply.given);
            Changes::Note(Change::Calendars);
            Changes::Note(Change::Events);  // its button may rest until tomorrow
        });
}

WebTask WebRequestAPI::AttendanceDayPass(int32_t attendanceID) {
    auto request = NewRequest<WebRequest::AttendanceDayPass>();
    request.attendanceID = attendanceID;
    return WebRequestManager::Instance().Request(request, [attendanceID](const WebResponse::AttendanceCheck& reply) {
        // The cost is taken with the reply, not when asking, so a request without one costs
        // nothing here.
        TakeCost(GameSetting::Int("AttendanceDayPassItemID"), GameSetting::Amount("AttendanceDayPassItemCount"));
        TakeOver(attendanceID, reply);
        Changes::Note(Change::Calendars);
    });
}
