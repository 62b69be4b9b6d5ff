/*
 * Counts down to the daily reset and can write the time left into a label.
 */
#include "events/next_day.h"

#include "core/countdown_timer.h"
#include "hud/time_text.h"
#include "player/user_data.h"
#include "ui/ui_component.h"

void CountToNextDay(CountdownTimer& timer, std::function<void(float remain)> tell, std::function<void()> onEnd) {
    timer.Setup(UserData::DailyContentsResetDate(), std::move(tell), std::move(onEnd));
    timer.StartTimer(static_cast<float>(GameDayOffset()) * 60);
}

// Fractions are cut off: 14706.9 becomes 14706, which is 4 hours, 5 minutes and 6 seconds.
std::string ClockText(float remain) {
    const auto seconds = static_cast<int32_t>(remain);
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void CountToNextDay(CountdownTimer& timer, UIComponent& widget, std::function<void()> onEnd, std::string_view label) {
    // The widget is held by reference and must outlive the countdown; the label is copied.
    const auto tell = [&widget, label = std::string(label)](float remain) {
        if (remain > 0) widget.SetText(label, ClockText(remain));
    };
    CountToNextDay(timer, tell, std::move(onEnd));
}
