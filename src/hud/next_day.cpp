/*
 * Runs countdowns to the next daily reset or to a given end and writes the time left. The
 * callbacks hold references to the widget, which must outlive the countdown.
 */
#include "hud/next_day.h"

#include "core/countdown_timer.h"
#include "hud/time_text.h"
#include "player/daily_reset.h"
#include "ui/ui_component.h"

void CountToNextDay(CountdownTimer& timer, std::function<void(float remain)> tell, std::function<void()> onEnd) {
    // Whoever asks when a day has just ended already hears of the next one.
    if (timer.Left() < 1) {
        timer.StopTimer();
        // Called here but not moved away, because Setup below needs onEnd for the end of the next
        // day.
        if (onEnd) onEnd();
    }
    timer.Setup(UserData::DailyContentsResetDate(), std::move(tell), std::move(onEnd));
    timer.StartTimer(static_cast<float>(GameDayOffset()) * 60);
}

void CountToNextDay(CountdownTimer& timer, UIComponent& widget, std::function<void()> onEnd, std::string_view label) {
    // The label is copied, as the view may be gone when the timer ticks.
    const auto tell = [&widget, label = std::string(label)](float remain) {
        if (remain > 0) widget.SetText(label, ClockText(remain));
    };
    CountToNextDay(timer, tell, std::move(onEnd));
}

void CountDaysLeft(CountdownTimer& timer, UIComponent& button, DateTime end, std::function<void()> onEnd) {
    constexpr int32_t DaysLeftText = 1903;
    constexpr float Day = 24 * 3600;
    const auto tell = [&button](float remain) {
        // Days are cut to whole ones: 180000 seconds give 2, and the last 86399 give 0.
        if (remain > 0) button.SetText("ExpireTime", DaysText(DaysLeftText, static_cast<int32_t>(remain / Day)));
    };
    timer.Setup(end, tell, std::move(onEnd));
    timer.StartTimer();
}
