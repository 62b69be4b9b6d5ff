#pragma once

#include <cstdint>
#include <string>

class DateTime;

// Whether two moments lie in different days of the game. A day begins at midnight of the server's clock, or as many
// minutes earlier as the offset says (the setting "DailyContentsUpdateOffset").
bool IsAnotherGameDay(DateTime before, DateTime now, int32_t offset);
DateTime BeginningOfGameDay(DateTime now, int32_t offset);

// How letters and calendars say until when they are there: "2026/12/25".
std::string DayText(DateTime time);
