#pragma once

#include <cstdint>
#include <string>

struct DSAttendance;

// Until when a live event lasts, in words, or that it is over. Whoever is still in one of its screens may go on with
// what they have, but is sold nothing more.
std::string EventEndText(int32_t eventID);

// The same for a calendar, in a text that names its last day; after that, it says that it is over.
std::string CalendarEndText(const DSAttendance& calendar, int32_t untilText);
