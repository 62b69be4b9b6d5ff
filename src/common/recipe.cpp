/*
 * Turns the recipe's parallel columns into ingredients and finds the one that limits the cooking.
 */
#include "common/recipe.h"

#include <algorithm>
#include <limits>

std::vector<Ingredient> IngredientsOf(const DSWhale_Recipe& recipe) {
    std::vector<Ingredient> ingredients;
    for (size_t i = 0; i < recipe.IngredientItemID.size(); ++i)
        if (recipe.IngredientItemID[i] != 0 && recipe.IngredientItemCount[i] != 0)
            ingredients.push_back({recipe.IngredientItemID[i], recipe.IngredientItemCount[i]});
    return ingredients;
}

int32_t TimesCookable(const DSWhale_Recipe& recipe, const std::function<BigInt(int32_t itemID)>& stock) {
    // One less than the largest number, which marks an endless stock.
    BigInt times = std::numeric_limits<int32_t>::max() - 1;
    for (const Ingredient& each : IngredientsOf(recipe)) {
        const BigInt held = stock(each.itemID);
        // Nothing held gives -1, too little gives 0: 7 held at 3 each make 2 times, 2 held make 0.
        if (held <= 0) return -1;
        times = std::min(times, held / each.count);
    }
    return times.ToInt32();
}
