/*
 * Multiplies before it divides: 10 at 120 percent and level 3 is 144000 / 10000, cut to 14.
 */
#include "common/grown_cost.h"

#include <algorithm>

BigInt GrownCost(const std::string& base, int32_t percent, int32_t level) {
    const auto steps = static_cast<uint32_t>(std::max(level - 1, 0));
    return BigInt::FromText(base) * BigInt::Power(percent, steps) / BigInt::Power(100, steps);
}
