#pragma once

#include <functional>
#include <vector>

#include "common/big_int.h"
#include "common/tables/whale_rows.h"

// What dishes are cooked from. Game and server reckon alike.

struct Ingredient {
    int32_t itemID = 0, count = 0;  // of one cooking
};
std::vector<Ingredient> IngredientsOf(const DSWhale_Recipe& recipe);
// How often the stock suffices for it: -1 where something is missing altogether.
int32_t TimesCookable(const DSWhale_Recipe& recipe, const std::function<BigInt(int32_t itemID)>& stock);
