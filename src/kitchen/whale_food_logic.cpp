/*
 * Cooks dishes and sells foodstuffs straight out of the player's inventory, and answers questions
 * about dishes and recipes. Craft and ExchangeFoodStuff check the whole order before the first
 * Decrease, so a refusal leaves the inventory as it was. MaxRecipedCount measures what can be
 * cooked: Craft takes its limit from it, and Sorted its order.
 */
#include "kitchen/whale_food_logic.h"

#include <algorithm>

#include "common/recipe.h"
#include "common/tables/table_data_manager.h"
#include "core/changes.h"
#include "economy/item_logic.h"
#include "player/item_container.h"
#include "player/whale_status_contanier.h"

bool WhaleFoodLogic::Craft(int32_t recipeID, int32_t craftCount) {
    const auto* recipe = TableDataManager::GetData<DSWhale_Recipe>(recipeID);
    if (!recipe || craftCount < 1 || craftCount > MaxRecipedCount(*recipe)) return false;
    // BigInt comes in before the multiplication, so a large order isn't cut to 32 bits: 3 of an
    // ingredient for 4 dishes takes 12.
    for (const Ingredient& each : IngredientsOf(*recipe))
        ItemLogic::Decrease(each.itemID, BigInt(each.count) * craftCount);
    ItemLogic::Increase(recipe->RecipeItemID, BigInt(recipe->RecipeItemCount) * craftCount, true);
    Changes::Note(Change::Food);
    return true;
}

int32_t WhaleFoodLogic::MaxRecipedCount(const DSWhale_Recipe& recipe) {
    return TimesCookable(recipe, [](int32_t itemID) { return UserData::UserInventory->GetCount(itemID); });
}

bool WhaleFoodLogic::ExchangeFoodStuff(const std::map<int32_t, int32_t>& exchangeInfo) {
    const auto canSell = [](const auto& each) {
        return GetFoodStuffData(each.first) && UserData::UserInventory->Have(each.first, each.second);
    };
    // An empty map passes too: nothing is sold, and the answer is true.
    if (!std::ranges::all_of(exchangeInfo, canSell)) return false;
    for (const auto& [stuffID, count] : exchangeInfo) {
        // canSell has found a row for each ID, so there is no null to follow here.
        const DSWhale_Foodstuff& stuff = *GetFoodStuffData(stuffID);
        ItemLogic::Decrease(stuffID, count);
        ItemLogic::Increase(stuff.ExchangeItemID, BigInt(stuff.ExchangeItemValue) * count, false);
    }
    return true;
}

const DSWhale_Foodstuff* WhaleFoodLogic::GetFoodStuffData(int32_t stuffID) {
    const auto all = TableDataManager::TableOf<DSWhale_Foodstuff>().Rows();
    const auto found = std::ranges::find(all, stuffID, &DSWhale_Foodstuff::ItemID);
    return found == all.end() ? nullptr : &*found;
}

bool WhaleFoodLogic::IsRare(int32_t foodID) {
    const DSWhale_Food* food = RowOf<DSWhale_Food>(foodID);
    return food && (food->BuffID != 0 || food->statusID != 0);
}

bool WhaleFoodLogic::TeachesNothing(int32_t foodID) {
    const DSWhale_Food* food = RowOf<DSWhale_Food>(foodID);
    // Null for an unknown dish and for one without a statusID; both answer false.
    const WhaleStatusData* skill = food && food->statusID ? UserData::UserWhaleStatus->Get(food->statusID) : nullptr;
    return skill && skill->IsMaxLevel();
}

std::vector<const DSWhale_Recipe*> WhaleFoodLogic::Sorted(const std::function<bool(const DSWhale_Recipe&)>& isWanted) {
    // Each group keeps the order of the table: counts of 0, 2, -1 and 1 come out as 2, 1, 0, -1.
    std::vector<const DSWhale_Recipe*> now, later;
    for (const DSWhale_Recipe& recipe : TableDataManager::TableOf<DSWhale_Recipe>().Rows())
        if (!isWanted || isWanted(recipe)) (MaxRecipedCount(recipe) >= 1 ? now : later).push_back(&recipe);
    now.insert(now.end(), later.begin(), later.end());
    return now;
}
