/*
 * Moves items in and out of the player's inventory. Produced amounts go through Calculator, where
 * capabilities raise them, before they are added. Rewards and purchases take the other Increase,
 * which leaves the amount alone but exchanges surplus growth items and tells the wardrobe,
 * achievements and notifications. Costs go through Decrease, whose answer must be heeded before
 * anything is given in return.
 */
#include "economy/item_logic.h"

#include "common/tables/aquarium_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "core/changes.h"
#include "economy/achievements_manager.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "ui/game_notification_manager.h"

namespace {
using Coverage = CapabilityData::CoverageType;
using Effect = CapabilityData::CapabilityType;

template<class... Tables> bool IsRowOf(int32_t id) { return (TableDataManager::HasData<Tables>(id) || ...); }

// What can be kept of a growth item; the rest is exchanged.
BigInt ExchangeSurplus(const DSNpc_Replacement& growth, const BigInt& before, const BigInt& count) {
    // A helper the player doesn't have yet counts as level 0.
    const NpcData* npc = UserData::UserNpc->Get(growth.NpcID);
    const BigInt surplus = GrowthSurplus(growth, npc ? npc->m_level : 0, before, count);
    // Of 10 items with a surplus of 4 and a replacement value of 5, 20 of the replacement are
    // added silently and 6 are returned to be kept.
    if (surplus > 0) ItemLogic::Increase(growth.ReplacementItemID, surplus * growth.ReplacementItemValue, false);
    return count - surplus;
}
}  // namespace

bool ItemLogic::IsCurrency(int32_t itemID) {
    return std::ranges::any_of(UserData::UserInventory->m_costTypeItems,
                               [=](const auto& currency) { return currency.second == itemID; });
}

BigInt ItemLogic::Calculator(int32_t itemID, const BigInt& count, Coverage coverage, CapabilityData::HitInfo& info,
                             const DSCharacter_Setting* setting) {
    BigInt amount = count;
    // Each capability works on the result of the one before, so the order of the calls below can
    // change the amount.
    const auto apply = [&](Coverage covered) {
        for (const CapabilityData* each :
             UserData::UserCapability->GetCapability(CapabilityData::CapabilityGroup::Item, covered)) {
            if (each->Data->Value != itemID) continue;
            // Only a capability covering residents, with a resident's setting at hand, takes its
            // chance from that setting; the others use their own.
            const bool isResidentsOwn = covered == Coverage::Character && setting;
            amount = isResidentsOwn && each->m_capabilityType == Effect::Increase2x_Change
                         ? each->Calculator(setting->Increase2xChange, amount, info)
                         : each->Calculator(amount, info);
        }
    };
    // General capabilities come first, then those of the given coverage. All is not applied twice.
    // Aquarium to Library is a range in the enum and gets the shared facility capabilities as
    // well, so the order of the enum's values matters here.
    apply(Coverage::All);
    if (coverage != Coverage::All) apply(coverage);
    if (coverage >= Coverage::Aquarium && coverage <= Coverage::Library) apply(Coverage::Failities);
    return amount;
}

BigInt ItemLogic::Increase(int32_t itemID, const BigInt& count, Coverage coverage, CapabilityData::HitInfo& info,
                           const DSCharacter_Setting* setting) {
    BigInt amount = Calculator(itemID, count, coverage, info, setting);
    UserData::UserInventory->Increase(itemID, amount, false);
    return amount;
}

void ItemLogic::Increase(int32_t itemID, const BigInt& count, bool notification) {
    ItemContainer& inventory = *UserData::UserInventory;
    // Read before anything is added: the surplus depends on it, and the notification needs the old
    // count.
    const BigInt before = inventory.GetCount(itemID);
    const auto* replacement = RowOf<DSNpc_Replacement>(itemID);
    const BigInt added = replacement ? ExchangeSurplus(*replacement, before, count) : count;
    // Nothing is left to add when the whole count was exchanged.
    if (added > 0) inventory.Increase(itemID, added, true);

    if (IsRowOf<DSCharacter_Prop, DSCharacter_Color, DSWhale_Prop, DSWhale_Color>(itemID))
        Changes::Note(Change::Wardrobe);
    // Counts one event for the call, whatever the count.
    if (IsRowOf<DSAquarium_Pet>(itemID))
        AchievementsManager::Instance().Event(AchievementsData::AchievementsType::AquaPetCollection);
    if (notification && !IsCurrency(itemID))
        GameNotificationManager::Instance().AddLast(
            std::make_unique<RewardItemNotificationArgument>(itemID, before, count));
}

bool ItemLogic::Decrease(int32_t itemID, const BigInt& count) {
    return UserData::UserInventory->Decrease(itemID, count);
}

void ItemLogic::Set(int32_t itemID, const BigInt& count) { UserData::UserInventory->Set(itemID, count); }

bool ItemLogic::Buy(const DSItem_Saleprice& price) {
    BigInt value;
    // A price that can't be read as a number, or can't be paid, stops the purchase before the item
    // is given.
    if (!BigInt::Parse(price.SalePriceValue, value) || !Decrease(price.SalePriceItemID, value)) return false;
    Increase(price.Key(), 1, true);
    return true;
}
