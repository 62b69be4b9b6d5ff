#pragma once

#include "common/date_time.h"
#include "common/game_day.h"

// The next day of the game (common/game_day.h): when it begins, on a clock that is offset minutes ahead, how many
// seconds are left until then, and whether one has begun since a date.
namespace UserData {
DateTime DailyContentsResetDate(int32_t offset = GameDayOffset());
int32_t DailyContentsResetTotalSeconds(int32_t offset = GameDayOffset());
bool DailyContentsResetCheck(DateTime date);
bool DailyContentsResetCheck(int32_t offset, DateTime date);
}  // namespace UserData
