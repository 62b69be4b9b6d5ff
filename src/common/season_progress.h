#pragma once

#include <cstdint>

class BigInt;

// How far up the season so many points lead. Each of its levels asks for some more.
struct SeasonProgress {
    int32_t level = 0;               // the last one that is reached
    int32_t points = 0, needed = 0;  // from there to the next one, and how many it takes: 0 at the top

    static SeasonProgress Of(const BigInt& points);
    bool IsReached(int32_t other) const { return level >= other; }
    bool IsTop() const { return needed == 0; }
    float Share() const { return IsTop() ? 1 : static_cast<float>(points) / static_cast<float>(needed); }
};
