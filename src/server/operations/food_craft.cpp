/*
 * Cooks a recipe craftCount times. The count is checked against the stock first, then the
 * ingredients are taken and the dishes given in the same proportion.
 */
#include "common/account/inventory.h"
#include "common/recipe.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/whale_operations.h"
#include "server/server_steps.h"

namespace {
// Dishes are cooked from what the player has.
WebResponse::Response FoodCraft(Call& call, const WebRequest::FoodCraft& request) {
    const DSWhale_Recipe* recipe = RowOf<DSWhale_Recipe>(request.recipeID);
    if (!recipe) throw Refusal("There is no such recipe.");
    const auto stock = [&call](int32_t itemID) { return Inventory::Count(call.account, itemID); };
    // Counts below 1 are refused too: a negative one would turn the costs below around.
    if (request.craftCount < 1 || request.craftCount > TimesCookable(*recipe, stock))
        throw Refusal("The ingredients don't suffice for this.");
    // With 3 of an ingredient for one cooking and a craftCount of 4, 12 are taken.
    for (const Ingredient& each : IngredientsOf(*recipe))
        TakeCost(call, each.itemID, BigInt(each.count) * request.craftCount);
    Inventory::Give(call.account, recipe->RecipeItemID, BigInt(recipe->RecipeItemCount) * request.craftCount);
    return {};
}
const Operation operation(FoodCraft);
}  // namespace
