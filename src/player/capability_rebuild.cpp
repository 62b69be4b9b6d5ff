/*
 * Recomputes the player's pooled modifiers and the island's earning rates from nothing. Changes in
 * what is owned merely set a flag, and KeepCapability turns it, or a visitor's passed last day,
 * into a single BuildCapability. That clears the shared UserCapability, lets the Add functions
 * pour their sources into it, and measures gold and hearts between the steps. The order of the
 * steps therefore defines what each stored rate contains: whatever is added after a measurement is
 * missing from it.
 */
#include "player/capability_rebuild.h"

#include <algorithm>
#include <optional>
#include <unordered_set>

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "core/changes.h"
#include "data/signed_in.h"
#include "engine/world.h"
#include "net/server_sync_time.h"
#include "player/aquarium_container.h"
#include "player/buff_container.h"
#include "player/capability_container.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/npc_container.h"
#include "player/offline_manager.h"
#include "player/special_container.h"
#include "player/whale_status_contanier.h"

namespace {
using CostType = ItemContainer::CostType;
using Coverage = CapabilityData::CoverageType;
using Effect = CapabilityData::CapabilityType;
using Group = CapabilityData::CapabilityGroup;

// An id or value of 0 stands for an unused column and is skipped. A times of 0 isn't filtered
// here; it reaches Increase, as for a facility at level 1.
void Add(int32_t capabilityID, int32_t value, int32_t times = 1) {
    if (capabilityID != 0 && value != 0) UserData::UserCapability->Increase(capabilityID, value, times);
}

// CapabilityID and CapabilityValue are read in parallel, so a row needs a value for each id. A
// null row adds nothing, which covers kinds whose settings the tables lack.
template<class Row> void AddPairs(const Row* row, int32_t times = 1) {
    if (!row) return;
    for (size_t i = 0; i < row->CapabilityID.size(); ++i) Add(row->CapabilityID[i], row->CapabilityValue[i], times);
}

// A resident's row depends on their energy at this moment, so crossing an energy level has no
// effect here until the next rebuild. Dummy children exist for show and give nothing.
void AddInhabitants() {
    for (const CharacterData& resident : UserData::UserCharacter->GetAll()) AddPairs(resident.GetSetting());
    for (const ChildData& child : UserData::UserChildren->GetAll())
        if (!child.m_dummy) AddPairs(child.GetSetting());
    for (const NpcData& npc : UserData::UserNpc->GetAll()) AddPairs(npc.m_setting);
}

void AddFacilities() {
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll()) {
        const DSFacilities& data = *facility.Data;
        // The first level and the first grade are free of bonus: level 1 adds the value 0 times,
        // level 5 adds it 4 times.
        Add(data.LevelCapabilityID, data.LevelCapabilityValue, facility.Level - 1);
        Add(data.GradeCapabilityID, data.GradeCapabilityValue, facility.Grade - 1);
        // Level and grade count for an empty facility too; what a worker has learned counts just
        // while they are assigned to it.
        if (!facility.Worker) continue;
        for (const DSFacilities_Worker_Setting* learned : facility.Worker->m_setting) AddPairs(learned);
    }
}

// In a game that stays open, visitors stay past their last day, but don't help any more.
std::optional<DateTime> s_nextFarewell = OfPlayer(s_nextFarewell);

void AddSpecials() {
    // Found anew in each rebuild. A date left over from the last one would stay in the past and
    // make KeepCapability rebuild in every tick.
    s_nextFarewell.reset();
    for (const SpecialData& special : UserData::UserSpecial->GetAll()) {
        if (!special.m_setting || special.IsOver()) continue;
        // The earliest last day wins; DateTime::Max() stands in until the first one is found. With
        // no such visitor the optional stays empty and no rebuild is timed.
        if (special.Data->UseExpired == 1)
            s_nextFarewell = std::min(s_nextFarewell.value_or(DateTime::Max()), special.m_expiredDate);
        if (GameUtil::IsSameWord(special.Data->Function, "time"))
            UserData::UserCapability->IncreaseOfflineTime(special.m_setting->Value);
        if (GameUtil::IsSameWord(special.Data->Function, "business"))
            UserData::UserCapability->DecreaseFacilitiesUpgradeCost(special.m_setting->Value);
    }
}

// The last tier that so many pets or decorations reach.
void AddAquariumReward(std::string_view type, int32_t activeCount, int32_t capabilityID) {
    // Later matches replace earlier ones, so the rows of a type must stand in ascending
    // ActiveCount. With tiers at 5, 10 and 20, a count of 12 ends on the tier of 10; a count of 3
    // reaches none and adds nothing.
    const DSAquarium_Rewards* tier = nullptr;
    for (const DSAquarium_Rewards& each : TableDataManager::TableOf<DSAquarium_Rewards>())
        if (GameUtil::IsSameWord(each.Type, type) && each.ActiveCount <= activeCount) tier = &each;
    if (tier) UserData::UserCapability->Increase(capabilityID, tier->CapabilityValue);
}

// A bonus for things that are owned together, whether they lie in the wardrobe or somebody wears them.
void AddMysticability() {
    // A set, because a piece counts once however many residents wear it, and also when another
    // lies in the wardrobe.
    std::unordered_set<int32_t> worn;
    for (const CharacterData& resident : UserData::UserCharacter->GetAll())
        worn.insert(resident.m_inventory.begin(), resident.m_inventory.end());
    const auto isOwned = [&](const DSItem_Mysticability_Group& member) {
        return UserData::UserInventory->Has(member.ItemID) || worn.contains(member.ItemID);
    };
    for (const DSItem_Mysticability& bonus : TableDataManager::TableOf<DSItem_Mysticability>().Rows()) {
        const auto group = RowsOf<DSItem_Mysticability_Group>(bonus.GroupID);
        const auto owned = static_cast<int32_t>(std::ranges::count_if(group, isOwned));
        // The bonus row's own key is the modifier's id. With 4 members of the group owned and a
        // Limit of 3, the value is added 3 times.
        UserData::UserCapability->Increase(bonus.Key(), bonus.CapabilityValue, std::min(owned, bonus.Limit));
    }
}

// Has to run after the rates without buffs were measured, since the pool can't tell afterwards
// which part came from a buff.
void AddBuffs() {
    for (const BuffData& buff : UserData::UserBuff->GetAll())
        for (const DSBuff_Setting* setting : buff.m_setting)
            Add(setting->CapabilityID, setting->CapabilityValue, buff.m_stack);
}

// Sums the facilities whose product is of type "gold". BuildCapability calls it again after adding
// more modifiers, so the differences between the results show what those brought.
BigInt GoldRate() {
    BigInt rate;
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll()) {
        const auto* item = RowOf<DSItem>(facility.Data->ManufacturingItemID);
        if (item && GameUtil::IsSameWord(item->Type, "gold")) rate += facility.RegenPerCost(CostType::Gold);
    }
    return rate;
}

// What one harvest of a resident brings.
BigInt HeartRate() {
    const int32_t itemID = GameSetting::Int("CharacterProductItemID");
    if (itemID == 0) return 0;
    // The configured amount goes through the modifiers that cover everything or characters, so the
    // result is good just for the pool as it stands at the call.
    return UserData::UserCapability->ApplyToItem(GameSetting::Amount("CharacterProductItemCount"), itemID,
                                                 {Coverage::All, Coverage::Character});
}

// What a facility of a kind makes: the player's own in a second, or else a new one in a cycle.
BigInt GoldOfKind(Coverage kind, int32_t goldID) {
    // The first facility of the kind answers for the kind, even if the player has more of them.
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll())
        if (facility.GetCoverage() == kind) return facility.RegenPerCost(CostType::Gold);
    const std::string name = TypeOf<Coverage>().EnumName(static_cast<int64_t>(kind));
    // The first row of the kind decides: if it makes something other than gold, the answer is 0
    // and later rows aren't looked at.
    for (const DSFacilities& data : TableDataManager::TableOf<DSFacilities>())
        if (data.Type == name)
            return data.ManufacturingItemID == goldID ? BigInt::FromText(data.ManufacturingCount) : 0;
    return 0;
}

// What they are made from.
constexpr Change Sources[] = {Change::Facilities, Change::Population, Change::Energy,   Change::Wardrobe,
                              Change::Skills,     Change::Buffs,      Change::Aquarium, Change::Shop};

// The variable exists so that its initialiser registers the listener at program start. The
// listener sets a flag instead of rebuilding, so many changes within one tick cost one rebuild.
[[maybe_unused]] const bool followsSources = Changes::Follow([](Change what) {
    if (std::ranges::find(Sources, what) != std::end(Sources)) UserData::RefreshCapability = true;
});

std::vector<std::function<void()>> s_afterRefresh = OfPlayer(s_afterRefresh);

// Goes through the displayed text and back, which drops the digits that the text doesn't show.
BigInt AsShown(const BigInt& rate) { return GameUtil::BigInteger::UnitToValue(GameUtil::BigInteger::GetUnit(rate)); }

void LogRate(const char* what, const BigInt& rate) {
    Log::Info("RegenPer {} {}", what, GameUtil::BigInteger::GetUnit(rate));
}
}  // namespace

bool UserData::RefreshCapability = OfPlayer(RefreshCapability);
bool UserData::AppliedMysticability = OfPlayer(AppliedMysticability);
BigInt UserData::RegenPerGold = OfPlayer(RegenPerGold);
BigInt UserData::RegenPerHeart = OfPlayer(RegenPerHeart);
BigInt UserData::RegenPerGoldNotContainBuff = OfPlayer(RegenPerGoldNotContainBuff);
BigInt UserData::RegenPerHeartNotContainBuff = OfPlayer(RegenPerHeartNotContainBuff);
BigInt UserData::RegenPerGoldNotContainBuffAndMysticability = OfPlayer(RegenPerGoldNotContainBuffAndMysticability);

// Doesn't ask for a rebuild itself: the action waits until something else causes one, then runs
// once.
void UserData::AfterRefreshCapability(std::function<void()> action) { s_afterRefresh.push_back(std::move(action)); }

void UserData::KeepCapability() {
    if (RefreshCapability || (s_nextFarewell && *s_nextFarewell < Now())) BuildCapability();
}

void UserData::BuildCapability() {
    // Increase adds to what is there, so without this each rebuild would count every source once
    // more.
    UserCapability->Clear();
    // Belongs to no source the player owns, so it has to be put back after each Clear.
    UserCapability->Increase(GameSetting::Int("CharacterIncrease2xCapabilityID"), 100);
    AddInhabitants();
    AddFacilities();
    for (const WhaleStatusData& status : UserWhaleStatus->GetAll()) AddPairs(status.Data, status.Level - 1);
    AddSpecials();
    AddAquariumReward("aquarium_pet", UserAquarium->TotalActivePets(), GameDefine::AquariumRewardPetsCapabilityID);
    AddAquariumReward("aquarium_prop", UserAquarium->TotalActiveProps(), GameDefine::AquariumRewardPropsCapabilityID);

    // Measured before AddMysticability, or the bonus for sets would already be in it.
    RegenPerGoldNotContainBuffAndMysticability = GoldRate();
    if (AppliedMysticability) AddMysticability();
    // The rates with buffs start out equal to those without, which is already right when no buff
    // runs; the block below overwrites them otherwise.
    RegenPerGold = RegenPerGoldNotContainBuff = GoldRate();
    RegenPerHeart = RegenPerHeartNotContainBuff = HeartRate();
    LogRate("Buff(X) - Gold", NormalizedRegenPerGoldNotContainBuff());
    LogRate("Buff(X) - Heart", NormalizedRegenPerHeartNotContainBuff());
    if (UserBuff->Count() > 0) {
        AddBuffs();
        RegenPerGold = GoldRate();
        RegenPerHeart = HeartRate();
        LogRate("Buff(O) - Gold", NormalizedRegenPerGold());
    }

    // Waits until the pool is complete, so that facilities don't rebuild on half of the modifiers.
    for (FacilitiesData& facility : UserFacilities->GetAll()) facility.Rebuild();
    OfflineAllowableIncreasedTime = UserCapability->GetOfflineAllowableIncreasedTime();
    // Cleared before listeners and actions run. Cleared after them, it would swallow a request
    // that one of them makes.
    RefreshCapability = false;
    Changes::Note(Change::Modifiers);
    // The list is emptied before the first action runs, so an action may register another one
    // without disturbing this loop; the new one waits for the next rebuild.
    for (const auto& action : std::exchange(s_afterRefresh, {}))
        World::Try(nullptr, "after the modifiers were rebuilt", action);
}

// Reads capabilityValue as a percentage of the present rate: a rate of 2000 and a value of 120
// give 2400 - 2000 = 400. Items other than hearts and gold leave the rate at 0 and so give 0.
BigInt UserData::GetNextRegenPerCost(int32_t capabilityID, int32_t capabilityValue) {
    if (capabilityID == 0 || capabilityValue == 0) return 0;
    const auto capability = CapabilityData::Create(capabilityID, capabilityValue);
    if (capability->m_capabilityType != Effect::Increase_Probability || capability->m_capabilityGroup != Group::Item)
        return 0;
    const int32_t itemID = capability->Data->Value;
    BigInt rate;
    if (itemID == UserInventory->HeartID()) rate = RegenPerHeart;
    // Gold is judged by the one kind of facility that the modifier covers, hearts by the whole
    // harvest. A gold modifier outside the facilities' group gives 0.
    if (itemID == UserInventory->GoldID() && capability->m_coverageGroup == CapabilityData::CoverageGroup::Failities)
        rate = GoldOfKind(capability->m_coverageType, itemID);
    return rate * capabilityValue / 100 - rate;
}

BigInt UserData::NormalizedRegenPerGold() { return AsShown(RegenPerGold); }
BigInt UserData::NormalizedRegenPerHeart() { return AsShown(RegenPerHeart); }
BigInt UserData::NormalizedRegenPerGoldNotContainBuff() { return AsShown(RegenPerGoldNotContainBuff); }
BigInt UserData::NormalizedRegenPerHeartNotContainBuff() { return AsShown(RegenPerHeartNotContainBuff); }
