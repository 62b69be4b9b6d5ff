#pragma once

#include <span>
#include <string>

#include "engine/play/play_result.h"

// The line `looks` of plays: looks closely at everybody on the island, one after the other, and tells how well they are
// seen meanwhile. `looks 30` says for how many seconds each, `looks 30 Worker` at whom: one of the kinds, or a name.
PlayResult LookAtEverybody(std::span<const std::string> words);
