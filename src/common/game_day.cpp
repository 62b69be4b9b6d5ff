#include "common/game_day.h"

#include "common/date_time.h"
#include "common/tables/game_setting.h"

bool IsAnotherGameDay(DateTime before, DateTime now) {
    const int32_t offset = GameSetting::Int("DailyContentsUpdateOffset");
    return now.AddMinutes(offset).Midnight() > before.AddMinutes(offset).Midnight();
}
