#pragma once

#include <span>
#include <string>

#include "engine/play/play_result.h"

// The line `diary` of plays: writes down what the player has by now, and what the game takes of the device for it.
// Fails when that is too much, so that lives of days show what grows without end.
PlayResult WriteDiary(std::span<const std::string> words);
