#pragma once

#include "player/capability_container.h"

struct DSCharacter_Setting;
struct DSItem_Saleprice;

// How items are given and taken by the rules of the game.
class ItemLogic {
public:
    // An amount as produced by somebody or something, with all that raises it. setting is that of the resident who
    // produced it, and none otherwise.
    static BigInt Calculator(int32_t itemID, const BigInt& count, CapabilityData::CoverageType coverage,
                             CapabilityData::HitInfo& info, const DSCharacter_Setting* setting);
    // The same, and into the inventory with it. Answers what was added.
    static BigInt Increase(int32_t itemID, const BigInt& count, CapabilityData::CoverageType coverage,
                           CapabilityData::HitInfo& info, const DSCharacter_Setting* setting);

    static bool IsCurrency(int32_t itemID);
    // A reward, a purchase, a find. What a fully grown helper can't use any more is exchanged. With a notification the
    // player is shown what came, unless it is a currency.
    static void Increase(int32_t itemID, const BigInt& count, bool notification);
    // False, and nothing taken, when there is too little.
    static bool Decrease(int32_t itemID, const BigInt& count);
    static void Set(int32_t itemID, const BigInt& count);
    // Takes the price and gives one of the item.
    static bool Buy(const DSItem_Saleprice& price);
};
