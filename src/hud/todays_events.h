#pragma once

#include <functional>

// A new day of the live events comes with the reply to Services alone. So whatever begins something in one of them asks
// the server first when midnight has passed since then; within the day it acts at once. That is for the buttons that
// lead there, and for screens that can stay open past midnight: what they do for the player, and the end of their
// countdown.
//
//     WithTodaysEvents(WhileThere(this, [this] { OnRefresh(); }));
void WithTodaysEvents(std::function<void()> then);
