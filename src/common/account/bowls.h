#pragma once

#include <cstdint>
#include <vector>

namespace ServerParameter {
struct Aquarium;
}

// A bowl of the aquarium that is as large as can be brings the next one of the table. 0 before that, and after the
// last.
int32_t NextBowl(int32_t bowl, int32_t level);
// Those that the bowls of a player have brought by now.
void AddNextBowls(std::vector<ServerParameter::Aquarium>& owned);
