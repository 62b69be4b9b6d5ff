/*
 * Decides who may come to live here, what they are called and what they yield, from the player's
 * data and the tables. Harvesting has two steps: OnHarvested works out the gain without changing
 * the resident, and OnHarvestedGain books it and starts the next cycle. Residents and children
 * share templates for both. The questions about moving in build on each other, from CountOfKind up
 * to CountPayableInhabitants.
 */
#include "actors/character_logic.h"

#include <algorithm>
#include <sstream>

#include "actors/character_manager.h"
#include "actors/hatchery_spot.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "core/changes.h"
#include "core/island.h"
#include "data/localization.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "player/user_population.h"

namespace {
template<class Who> bool IsReady(const Who& who) {
    return !OfflineManager::Instance().OfflineMode && who.m_productionCycle <= 0;
}

template<class Who> bool Harvest(const Who& who, BigInt& gain, CapabilityData::HitInfo& info) {
    // On false, gain and info are left as they were.
    if (!IsReady(who)) return false;
    gain = ItemLogic::Calculator(GameSetting::Int("CharacterProductItemID"),
                                 GameSetting::Amount("CharacterProductItemCount"),
                                 CapabilityData::CoverageType::Character, info, who.GetSetting());
    return true;
}

template<class Who> bool Collect(Who& who, const BigInt& gain) {
    // Asked again here, since the gain was worked out in an earlier call.
    if (!IsReady(who)) return false;
    // A gain of zero adds no items, but the cycle starts anew and the quest counts it all the
    // same.
    if (gain > 0) ItemLogic::Increase(GameSetting::Int("CharacterProductItemID"), gain, false);
    who.SetProductionCycle();
    QuestManager::Instance().Event(QuestData::QuestType::Harvesting);
    return true;
}

bool IsTaken(std::string_view name) {
    const auto isTheirs = [name](const auto& each) {
        // Whoever has no nickname goes by the title of their kind, so that title is taken as well.
        return name == (each.m_nickName.empty() ? Localization::GetText(each.Data->Title_) : each.m_nickName);
    };
    return std::ranges::any_of(UserData::UserCharacter->GetAll(), isTheirs) ||
           std::ranges::any_of(UserData::UserChildren->GetAll(), isTheirs) ||
           std::ranges::count(UserData::UserPopulation->m_onTheirWay, name,
                              &UserData::Population::ChildOnItsWay::m_nickName) > 0;
}
}  // namespace

std::string CharacterLogic::SuggestName(const DSCharacter& kind) {
    constexpr int32_t ChildNamesText = 714;
    std::string own = Localization::GetText(kind.Title_);
    if (!IsTaken(own)) return own;
    // The text is split at white space, so each name in it is a single word.
    std::istringstream names(Text(ChildNamesText));
    for (std::string name; names >> name;)
        if (!IsTaken(name)) return name;
    // With every name in use, the kind's own is given although somebody has it.
    return own;
}

bool CharacterLogic::OnHarvested(const CharacterData& character, BigInt& gain, CapabilityData::HitInfo& info) {
    return Harvest(character, gain, info);
}
bool CharacterLogic::OnHarvested(const ChildData& child, BigInt& gain, CapabilityData::HitInfo& info) {
    return Harvest(child, gain, info);
}
bool CharacterLogic::OnHarvestedGain(CharacterData& character, const BigInt& gain) { return Collect(character, gain); }
bool CharacterLogic::OnHarvestedGain(ChildData& child, const BigInt& gain) { return Collect(child, gain); }

bool CharacterLogic::CreateChild(const ServerParameter::Child& child) {
    ChildData& newborn = UserData::UserChildren->Add(child);
    newborn.m_isUnseen = true;
    // Without an island loaded the child is just kept in the data.
    if (Island::Instance()) HatcherySpot::Instance().NewOne(newborn);
    Changes::Note(Change::Population);
    UserData::AfterRefreshCapability([] {
        // The island is looked up anew, as it may be gone by the time this runs.
        if (Island* island = Island::Instance()) island->Refresh();
    });
    return true;
}

bool CharacterLogic::CanPayInhabitant(int32_t population) {
    return UserData::UserInventory->Have(CharacterManager::Instance().CharacterUnlockItemID,
                                         UserData::GetCharacterCreateCost(population));
}

int32_t CharacterLogic::CountOfKind(int32_t characterID) {
    const auto isOfKind = [characterID](const auto& each) { return each.m_characterID == characterID; };
    // Dummies among the children take no place, but those still on their way do, so a kind can't
    // be promised beyond its MaxCount.
    const auto isChildOfKind = [&](const ChildData& child) { return !child.m_dummy && isOfKind(child); };
    return static_cast<int32_t>(std::ranges::count_if(UserData::UserCharacter->GetAll(), isOfKind) +
                                std::ranges::count_if(UserData::UserChildren->GetAll(), isChildOfKind) +
                                std::ranges::count_if(UserData::UserPopulation->m_onTheirWay, isOfKind));
}

bool CharacterLogic::HasRoom(const DSCharacter& kind) { return CountOfKind(kind.Key()) < kind.MaxCount; }

bool CharacterLogic::MayCome(const DSCharacter& kind) {
    return UserData::UserFacilities->Has(kind.UnlockFacilitesID) && HasRoom(kind);
}

bool CharacterLogic::CanMoveIn() {
    return UserData::HasFreeBed() && CanPayInhabitant(UserData::TakenBeds()) &&
           std::ranges::any_of(TableDataManager::TableOf<DSCharacter>(), &MayCome);
}

// Where prices don't grow, that has no end: then it is as many as all that the player has would pay.
int32_t CharacterLogic::CountPayableInhabitants() {
    if (!CanMoveIn()) return 0;
    const BigInt price = UserData::GetCharacterCreateCost();
    const BigInt balance = UserData::UserInventory->GetCount(CharacterManager::Instance().CharacterUnlockItemID);
    // The cap that ends the loop below where the price stays the same: a balance of 55 at a price
    // of 10 gives 5. A price of zero would divide by zero, so there it is 99.
    const BigInt most = price > 0 ? std::min(balance / price, BigInt(99)) : 99;
    // The first is known to be payable from CanMoveIn. With 55 in hand and prices of 10, 30, 50
    // and 70, the count stops at 3, as each price is held against the whole balance.
    int32_t count = 1;
    while (count < most && CanPayInhabitant(UserData::TakenBeds() + count)) ++count;
    return count;
}
