#pragma once

#include <functional>
#include <string>
#include <string_view>

class CountdownTimer;
class UIComponent;

// Tells how many seconds are left of this day of the game, and then comes onEnd.
void CountToNextDay(CountdownTimer& timer, std::function<void(float remain)> tell, std::function<void()> onEnd);
// How it is written: "04:05:06".
std::string ClockText(float remain);
// Writes that into a label of the widget.
void CountToNextDay(CountdownTimer& timer, UIComponent& widget, std::function<void()> onEnd,
                    std::string_view label = "NextRewardTimeText");
