#pragma once

#include <cstdint>
#include <string>

class AttendanceData;
class CountdownTimer;
class UIBase;
struct DSAttendance;

// Until when a live event lasts, in words. Nothing once it is over: whoever is still in one of its screens may go on.
std::string EventEndText(int32_t eventID);

// The same for a calendar, in a text that names its last day; after that, it says that it is over.
std::string CalendarEndText(const DSAttendance& calendar, int32_t untilText);
// Its screen tells how long it is until the next present, and is redrawn then, or when the calendar ends before that.
void CountToNextPresent(CountdownTimer& timer, UIBase& screen, const AttendanceData& calendar);
