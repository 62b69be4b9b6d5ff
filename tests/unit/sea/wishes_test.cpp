#include <algorithm>
#include <set>

#include <gmock/gmock.h>

#include "common/recipe.h"
#include "common/tables/table_data_manager.h"

// One that can't would hold its place for good: a dish whose skill is full isn't eaten any more, and some foodstuff
// comes to larger whales only.
TEST(FoodWishes, CanAllBeFulfilledByTheSmallestWhale) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    constexpr const char* Grades[]{"Normal", "Rare", "Special"};
    const auto* first = TableDataManager::GetData<DSWhale_Level>(1);
    std::set<int32_t> foodstuff;
    for (size_t i = 0; i < std::size(Grades); ++i)
        if (first->FoodStuffRatio[i] > 0)
            for (const DSWhale_Foodstuff& each : RowsOf<DSWhale_Foodstuff>(Grades[i])) foodstuff.insert(each.ItemID);
    const auto comes = [&](const Ingredient& each) { return foodstuff.contains(each.itemID); };
    const auto recipes = TableDataManager::TableOf<DSWhale_Recipe>().Rows();
    for (const DSWhale_Foodquest& wish : TableDataManager::TableOf<DSWhale_Foodquest>()) {
        SCOPED_TRACE(wish.FoodID);
        const auto* dish = TableDataManager::GetData<DSWhale_Food>(wish.FoodID);
        ASSERT_TRUE(dish);
        EXPECT_EQ(dish->statusID, 0);
        const auto recipe = std::ranges::find(recipes, wish.FoodID, &DSWhale_Recipe::RecipeItemID);
        ASSERT_NE(recipe, recipes.end());
        EXPECT_TRUE(std::ranges::all_of(IngredientsOf(*recipe), comes));
    }
}
