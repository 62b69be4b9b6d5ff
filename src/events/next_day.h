#pragma once

#include <functional>

class CountdownTimer;
class UIComponent;

// Shows in NextRewardTimeText how long it is until the next day of the game, when onEnd comes.
void CountToNextDay(CountdownTimer& timer, UIComponent& widget, std::function<void()> onEnd);
