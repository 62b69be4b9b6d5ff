#include "common/game_day.h"

#include <fmt/format.h>

#include "common/date_time.h"
#include "common/tables/game_setting.h"

int32_t GameDayOffset() { return GameSetting::Int("DailyContentsUpdateOffset"); }

bool IsAnotherGameDay(DateTime before, DateTime now, int32_t offset) {
    return now.AddMinutes(offset).Midnight() != before.AddMinutes(offset).Midnight();
}

DateTime BeginningOfGameDay(DateTime now) {
    const int32_t offset = GameDayOffset();
    return now.AddMinutes(offset).Midnight().AddMinutes(-offset);
}

bool LiesAhead(DateTime date, DateTime now) { return date > now.AddDays(1); }

std::string DayText(DateTime time) { return fmt::format("{:04}/{:02}/{:02}", time.Year(), time.Month(), time.Day()); }
