#pragma once

#include <cstdint>

class UIBase;

// What the golden buttons of calendars do. The screen closes with the reply; a claim that brings nothing shows nothing.
//
// What came flies to its counters, and whatever has none is shown as a reward.
void ClaimDay(UIBase& screen, int32_t attendanceID);
// The same for a calendar that happens once: all that came stands on one popup, under the calendar's name.
void ClaimPresents(UIBase& screen, int32_t attendanceID);
