#pragma once

#include "server/operation.h"

struct DSAttendance;

// What the calendars of daily presents give.

// How far the player is on one.
ServerParameter::Attendance& RecordOf(Call& call, int32_t attendanceID);
// Some of its days aren't taken, and its time isn't over.
bool HasDaysLeft(const Call& call, const DSAttendance& calendar, const ServerParameter::Attendance& record);

// The presents of so many days, from the next one on.
std::vector<ServerParameter::Item> TakeDays(Call& call, ServerParameter::Attendance& record, int32_t count);
// The second presents of all days before that one, for whoever has bought them.
std::vector<ServerParameter::Item> TakeSecondPresents(const Call& call, const DSAttendance& calendar,
                                                      ServerParameter::Attendance& record, int32_t last);

// What was paid and not taken before the end of a calendar comes in a letter, also of days that never came.
void SendWhatCalendarsOwe(Call& call);
