#pragma once

#include <cstdint>
#include <string>

class DateTime;

// A day of the game begins at midnight of the server's clock, or as many minutes earlier as the setting
// "DailyContentsUpdateOffset" says.
int32_t GameDayOffset();
bool IsAnotherGameDay(DateTime before, DateTime now, int32_t offset = GameDayOffset());
DateTime BeginningOfGameDay(DateTime now);
// Nothing has happened so far ahead: the clock was wrong then, or is now. What comes again doesn't wait for that time.
bool LiesAhead(DateTime date, DateTime now);

// How letters and calendars say until when they are there: "2026/12/25".
std::string DayText(DateTime time);
