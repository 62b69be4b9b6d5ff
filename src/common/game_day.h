#pragma once

#include <cstdint>
#include <optional>
#include <string>

class DateTime;

// A day of the game begins at midnight of the server's clock, or as many minutes earlier as this says: what the server
// has told of the place where it runs, or else the setting "DailyContentsUpdateOffset".
int32_t GameDayOffset();
void SetGameDayOffset(std::optional<int32_t> minutes);

// Not when the first of them is a little later: the clock was set back since, and nobody has a day twice.
bool IsAnotherGameDay(DateTime before, DateTime now, int32_t offset = GameDayOffset());
DateTime BeginningOfGameDay(DateTime now);
// Since the first of all, which was a Monday.
int32_t GameDayNumber(DateTime now);

// What ends at midnight has the day before as its last one.
DateTime LastDay(DateTime end);
// How letters name it: "2026/12/25".
std::string LastDayText(DateTime end);
