#pragma once

#include <cstdint>

namespace ServerParameter {
struct Attendance;
}
namespace WebResponse {
struct UserAccount;
}

// The calendars of daily presents, as game and server reckon with them.
int32_t LastDayOf(int32_t attendanceID);
ServerParameter::Attendance NeverClaimed(int32_t attendanceID);

// A calendar that was bought can be opened from its first day on, whenever that will be: the game makes no records of
// its own for these.
void OpenBoughtCalendars(WebResponse::UserAccount& account);
