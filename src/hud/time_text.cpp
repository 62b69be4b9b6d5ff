/*
 * Turns seconds into text for display, with fractions cut off.
 */
#include "hud/time_text.h"

#include <algorithm>
#include <fmt/format.h>

#include "common/game_util.h"
#include "data/localization.h"

std::string TimeText(float seconds) {
    const auto whole = static_cast<int64_t>(seconds), days = whole / 86400;
    std::string text;
    // 90061 seconds split into 1, 1, 1 and 1 and give "1d 1h", as minutes and seconds drop out
    // from a day on. Below one second the text is empty.
    for (const auto& [count, unit] :
         {std::pair(days, 'd'), {whole / 3600 % 24, 'h'}, {whole / 60 % 60, 'm'}, {whole % 60, 's'}})
        if (count > 0 && (days == 0 || unit == 'd' || unit == 'h'))
            text += fmt::format("{}{}{}", text.empty() ? "" : " ", count, unit);
    return text;
}

std::string ClockText(float seconds) {
    const auto whole = std::max<int64_t>(0, static_cast<int64_t>(seconds));
    // Hours don't wrap into days: 90000 gives "25:00:00".
    return fmt::format("{:02}:{:02}:{:02}", whole / 3600, whole / 60 % 60, whole % 60);
}

std::string DaysText(int32_t text, int32_t days) { return GameUtil::Format(Text(days == 1 ? text + 1 : text), days); }
