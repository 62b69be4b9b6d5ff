#pragma once

#include <cstdint>
#include <optional>

#include "common/date_time.h"

struct DSAttendance;
namespace ServerParameter {
struct Attendance;
}
namespace WebResponse {
struct UserAccount;
}

// The calendars of daily presents, as game and server reckon with them.
int32_t LastDayOf(int32_t attendanceID);
// When its days are over: so many after the player came, or after they bought it. None for one that stays.
std::optional<DateTime> EndOf(const DSAttendance& calendar, DateTime registration, std::optional<DateTime> purchase);
ServerParameter::Attendance NeverClaimed(int32_t attendanceID);

// A calendar that was bought, or whose second presents were, has a record from then on, whatever the player does.
void OpenBoughtCalendars(WebResponse::UserAccount& account);
