/*
 * Shifts times by the offset in minutes, so that days of the game can be compared and counted as
 * calendar days.
 */
#include "common/game_day.h"

#include <fmt/format.h>

#include "common/date_time.h"
#include "common/kept_dates.h"
#include "common/tables/game_setting.h"

namespace {
std::optional<int32_t> s_offset;  // as the server has told it

DateTime OnGameClock(DateTime time, int32_t offset = GameDayOffset()) { return time.AddMinutes(offset); }
}  // namespace

int32_t GameDayOffset() { return s_offset ? *s_offset : GameSetting::Int("DailyContentsUpdateOffset"); }
void SetGameDayOffset(std::optional<int32_t> minutes) { s_offset = minutes; }

bool IsAnotherGameDay(DateTime before, DateTime now, int32_t offset) {
    // A date ahead by a day or less is no new day; one further ahead falls through and differs by
    // its midnight.
    if (before > now && !LiesAhead(before, now)) return false;
    return OnGameClock(now, offset).Midnight() != OnGameClock(before, offset).Midnight();
}

// Shifted back at the end: with an offset of 60, 23:30 reads 00:30 of the next day, whose
// beginning is 23:00 today.
DateTime BeginningOfGameDay(DateTime now) { return OnGameClock(now).Midnight().AddMinutes(-GameDayOffset()); }

int32_t GameDayNumber(DateTime now) { return static_cast<int32_t>(OnGameClock(now).Ticks() / DateTime::TicksPerDay); }

DateTime LastDay(DateTime end) { return OnGameClock(end.AddSeconds(-1)).Midnight(); }

std::string LastDayText(DateTime end) {
    const DateTime day = LastDay(end);
    return fmt::format("{:04}/{:02}/{:02}", day.Year(), day.Month(), day.Day());
}
