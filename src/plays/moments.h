#pragma once

#include <span>
#include <string>

#include "engine/play/play_result.h"

// The line `moments` of plays: has everybody's moment come, one after the other, and tells how well one sees whom each
// show is about. `moments WHOM` does so for one of the kinds of shows, or a name.
PlayResult WatchMoments(std::span<const std::string> words);
