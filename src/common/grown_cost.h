#pragma once

#include <cstdint>
#include <string>

#include "common/big_int.h"

// What the next level costs at this one, when each costs so many percent of the one before: cut once, not level by
// level.
BigInt GrownCost(const std::string& base, int32_t percent, int32_t level);

constexpr int32_t FacilityCostGrowth = 120;
