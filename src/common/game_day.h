#pragma once

#include <cstdint>

class DateTime;

// Whether two moments lie in different days of the game. A day begins at midnight of the server's clock, or as many
// minutes earlier as the offset says (the setting "DailyContentsUpdateOffset").
bool IsAnotherGameDay(DateTime before, DateTime now, int32_t offset);
DateTime BeginningOfGameDay(DateTime now, int32_t offset);
