#pragma once

#include <functional>
#include <string_view>

class CountdownTimer;
class UIComponent;

// Shows in a label of the widget how long it is until the next day of the game, when onEnd comes.
void CountToNextDay(CountdownTimer& timer, UIComponent& widget, std::function<void()> onEnd,
                    std::string_view label = "NextRewardTimeText");
