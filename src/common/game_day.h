#pragma once

class DateTime;

// Whether a new day of the game has begun between two moments. It begins at midnight of the server's clock, or as many
// minutes earlier as the setting "DailyContentsUpdateOffset" says.
bool IsAnotherGameDay(DateTime before, DateTime now);
