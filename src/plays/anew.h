#pragma once

#include <span>
#include <string>

#include "engine/play/play_result.h"

// The line `anew` of plays: opens each open screen a second time, with the same argument, at the same tab and place,
// and compares what both show: texts, pictures, gauges, what can be tapped, and the rows of lists. What stays another
// for more than a second is named, and fails. The player's own screen stays as it is. `anew SCREEN` compares that one.
PlayResult CompareAnew(std::span<const std::string> words);
// The same for whoever lives on by themselves: only while the player has time to look.
PlayResult CompareAtRest();
