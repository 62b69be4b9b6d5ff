#pragma once

#include <cstdint>
#include <vector>

// The picnic's cards: two of each package, face down, and so many that may be turned a day. Game and server see them
// alike.
namespace FlipBoard {
enum Card : int32_t { Down, Up, Matched };  // Up: seen, but its twin isn't found yet

// Whether something is left to be found.
bool IsOpen(const std::vector<int32_t>& cards);
// Free ones, and those for a film or a pass.
int32_t FlipsOfDay();
// The packages below the cards, for a player who has cleared so many boards.
std::vector<int32_t> Rewards(int32_t cleared);
}  // namespace FlipBoard
