#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

struct DSWhale_Foodstuff;
struct DSWhale_Recipe;

// The rules of the whale's kitchen. Nothing is taken before there is enough of everything.
class WhaleFoodLogic {
public:
    static bool Craft(int32_t recipeID, int32_t craftCount);
    // How often the player could cook it: -1 where an ingredient is missing altogether.
    static int32_t MaxRecipedCount(const DSWhale_Recipe& recipe);
    // Sells so many of each.
    static bool ExchangeFoodStuff(const std::map<int32_t, int32_t>& exchangeInfo);
    // A dish that raises a skill or brings a bonus.
    static bool IsRare(int32_t foodID);
    // The skill that it raises can't grow any further, so the whale won't eat it.
    static bool TeachesNothing(int32_t foodID);
    // What the player could cook now comes first.
    static std::vector<const DSWhale_Recipe*> Sorted(const std::function<bool(const DSWhale_Recipe&)>& isWanted = {});
    // What it sells for. Null for what is no foodstuff.
    static const DSWhale_Foodstuff* GetFoodStuffData(int32_t stuffID);
};
