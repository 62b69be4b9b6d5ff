#pragma once

#include <functional>
#include <string_view>

class CountdownTimer;
class DateTime;
class UIComponent;

// Tells how many seconds are left of this day of the game, and then comes onEnd.
void CountToNextDay(CountdownTimer& timer, std::function<void(float remain)> tell, std::function<void()> onEnd);
// Writes them into a label of the widget: "04:05:06".
void CountToNextDay(CountdownTimer& timer, UIComponent& widget, std::function<void()> onEnd,
                    std::string_view label = "NextRewardTimeText");
// For a button of the header that goes at that moment: its ExpireTime names the whole days until then.
void CountDaysLeft(CountdownTimer& timer, UIComponent& button, DateTime end, std::function<void()> onEnd);
