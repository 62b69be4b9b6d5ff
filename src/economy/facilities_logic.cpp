/*
 * Applies the facility and whale rules to the player's containers: a rule checks its conditions,
 * takes the cost, changes the state and then reports it to quests or achievements. Harvests are
 * timed by the facility's m_receptionDt; fountain, water and food by timestamps in UserDuration,
 * which are set again after a gain. The timers touch each other: a full heart gauge brings the
 * next fountain show nearer, and a show brings the next water nearer. Conditions are tested before
 * payment because nothing here gives a cost back.
 */
#include "economy/facilities_logic.h"

#include "common/account/facilities.h"
#include "common/lottery_logic.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "core/changes.h"
#include "economy/achievements_manager.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "net/analytics_mananger.h"
#include "net/server_sync_time.h"
#include "player/capability_container.h"
#include "player/capability_rebuild.h"
#include "player/facilities_container.h"
#include "player/offline_manager.h"
#include "player/paid_ahead.h"
#include "player/user_data.h"
#include "player/user_duration.h"

namespace {
using Achievement = AchievementsData::AchievementsType;
using Coverage = CapabilityData::CoverageType;
using Effect = CapabilityData::CapabilityType;
using Group = CapabilityData::CapabilityGroup;
using Quest = QuestData::QuestType;

// To have too little is no mistake, so it is asked before the inventory would log one.
bool Pay(int32_t itemID, const BigInt& cost) {
    return UserData::UserInventory->Have(itemID, cost) && ItemLogic::Decrease(itemID, cost);
}

// The payment is noted in PaidAhead only after the inventory has given it up, so a refused one
// leaves no note.
bool PayLevel(const FacilitiesData& facility, int32_t itemID, const BigInt& cost) {
    if (!Pay(itemID, cost)) return false;
    PaidAhead::ForLevel(facility.Key, itemID, cost);
    return true;
}

// Call it after LevelUp, since it reads the new level. Some reports carry the level reached, the
// last two count one more level-up of whatever facility.
void ReportLevel(const FacilitiesData& facility) {
    if (const Quest quest = QuestManager::LevelQuest(facility.Data->Type); quest != Quest::None)
        QuestManager::Instance().Event(quest, facility.Level);
    if (facility.GetCoverage() == Coverage::Altar)
        AchievementsManager::Instance().Event(Achievement::AltarLevelUp, facility.Level);
    if (facility.GetCoverage() == Coverage::FishingHole) {
        AnalyticsMananger& analytics = AnalyticsMananger::Instance();
        analytics.Event(AnalyticsMananger::EventType::hideout1_level, facility.Level);
        // Equality is enough because OnUpgradeFacilities raises the level by one: 49 to 50 reports
        // once, 51 reports nothing.
        for (const int32_t milestone : {10, 50, 100, 200, 300, 500, 700, 900})
            if (facility.Level == milestone) analytics.AdjustEvent("fishingspotlv" + std::to_string(milestone));
    }
    QuestManager::Instance().Event(Quest::FacilitiesLevelUp);
    AchievementsManager::Instance().Event(Achievement::FacilitiesLevelUp);
}

// Draws how rare the find is, then the find.
const DSWhale_Foodstuff* DrawFoodStuff(const DSWhale_Level& level) {
    const auto& table = TableDataManager::TableOf<DSWhale_Foodstuff>();
    LotteryLogic::Weights<size_t> rarities;
    // The position in the list is the rarity, and later the group in the find table. Ratios 70,
    // 25, 5 become entries 0, 1 and 2 with those weights.
    for (const int32_t ratio : level.FoodStuffRatio) rarities.emplace_back(rarities.size(), ratio);
    size_t rarity = 0;
    // A rarity without a group in the table gives no find, rather than reading past the last
    // group.
    if (!LotteryLogic::Choice(rarities, rarity) || rarity >= table.GroupCount()) return nullptr;

    LotteryLogic::Weights<const DSWhale_Foodstuff*> finds;
    for (const DSWhale_Foodstuff& find : table.Group(rarity)) finds.emplace_back(&find, find.Weight);
    const DSWhale_Foodstuff* find = nullptr;
    LotteryLogic::Choice(finds, find);
    return find;
}
}  // namespace

BigInt FacilitiesLogic::GetCreateCost(const DSFacilities& data) {
    return UserData::UserCapability->Apply(BigInt::FromText(data.InitRequiredValue), Group::Failities, Coverage::All,
                                           Effect::Decrease_Create_Cost);
}

bool FacilitiesLogic::OnCreateFacilities(int32_t id) {
    FacilitiesContainer& facilities = *UserData::UserFacilities;
    if (facilities.Has(id) || !facilities.UnlockConditionsCheck(id)) return false;
    const auto& data = *TableDataManager::GetData<DSFacilities>(id);
    // Free means neither an item nor an amount in the table row. The lowered cost from
    // GetCreateCost plays no part in this, so a discount can't turn a paid facility into a free
    // one.
    const bool isFree = data.InitRequiredItemID == 0 && BigInt::FromText(data.InitRequiredValue) == 0;
    if (!isFree && !Pay(data.InitRequiredItemID, GetCreateCost(data))) return false;
    facilities.Add(id, 1, 1, 1, Now());
    // A free facility brings no gift package; only paid ones go on to the loop.
    if (isFree) return true;
    for (const DSPackage_Setting& gift : RowsOf<DSPackage_Setting>(data.InitRewardPackageID))
        ItemLogic::Increase(gift.ItemID, BigInt::FromText(gift.Count), false);
    return true;
}

bool FacilitiesLogic::OnUpgradeFacilities(int32_t id) {
    FacilitiesData* facility = UserData::UserFacilities->Get(id);
    if (!facility) return false;
    const int32_t costItem = facility->Data->NextLevelRequiredItemID;
    // The cost item must be owned even when a grade is due, although the grade step takes none of
    // it.
    if (!UserData::UserFacilities->UnlockConditionsCheck(id) || !UserData::UserInventory->Has(costItem)) return false;
    // A due grade uses up the whole call: no level is gained, nothing is paid and ReportLevel
    // isn't reached. The next call can then raise the level.
    if (facility->IsGradeDue()) return facility->GradeUp(facility->Grade + 1);
    // Payment stands last in the condition, so at the highest level nothing is spent.
    if (facility->Level >= HighestFacilityLevel || !PayLevel(*facility, costItem, facility->GetNextRequiredValue()))
        return false;
    facility->LevelUp(facility->Level + 1);
    ReportLevel(*facility);
    return true;
}

bool FacilitiesLogic::OnUpgradeWorker(int32_t id) {
    const FacilitiesData* facility = UserData::UserFacilities->Get(id);
    FacilitiesWorkerData* worker = facility ? facility->Worker.get() : nullptr;
    // A facility may have no worker. This and the highest level are ruled out before PayLevel
    // takes anything.
    if (!worker || worker->IsMaxLevel() || !UserData::UserFacilities->UnlockConditionsCheck(id)) return false;
    if (!PayLevel(*facility, worker->Data->NextLevelRequiredItemID, worker->GetNextRequiredValue())) return false;
    worker->LevelUp(worker->Level + 1);
    Changes::Note(Change::Facilities);
    if (const Quest quest = QuestManager::WorkerLevelQuest(facility->Data->Type); quest != Quest::None)
        QuestManager::Instance().Event(quest, worker->Level);
    return true;
}

bool FacilitiesLogic::OnManufactured(int32_t id, BigInt& gain, HitInfo& info) {
    const FacilitiesData* facility = UserData::UserFacilities->Get(id);
    // Harvests what the facility's own row names; the other overload does the timing and the
    // paying.
    return facility && OnManufactured(id, facility->Data->ManufacturingItemID,
                                      BigInt::FromText(facility->Data->ManufacturingCount), gain, info);
}

bool FacilitiesLogic::OnManufactured(int32_t id, int32_t itemID, const BigInt& count, BigInt& gain, HitInfo& info) {
    FacilitiesData* facility = UserData::UserFacilities->Get(id);
    if (!facility || OfflineManager::Instance().OfflineMode || !facility->HasFinishedCycle()) return false;
    // The cycle under way goes on.
    const int64_t cycle = facility->ManufacturingTime() * DateTime::TicksPerSecond;
    // A reception time ahead of the clock counts as now, which keeps the elapsed time from going
    // negative.
    const int64_t now = Now().Ticks(), began = std::min(facility->m_receptionDt.Ticks(), now);
    // Keeps the part of a cycle already run. With a cycle of 60 seconds and the last reception 150
    // seconds ago, 30 are left over, so the reception moves to 30 seconds ago and the next harvest
    // is due in 30. The two full cycles pay once. Without a cycle length it is simply now.
    facility->m_receptionDt = DateTime::FromTicks(cycle > 0 ? now - (now - began) % cycle : now);
    // No resident made this, hence no setting; the facility's coverage picks the capabilities that
    // raise the amount.
    gain = ItemLogic::Increase(itemID, count, facility->GetCoverage(), info, nullptr);
    return true;
}

void FacilitiesLogic::CollectFinishedCycles() {
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll()) {
        // Skips facilities that make nothing, have no cycle length or are harvested by hand. The
        // others may still be in mid-cycle, which OnManufactured checks itself.
        if (facility.Data->ManufacturingItemID == 0 || facility.ManufacturingTime() <= 0 ||
            facility.m_productionMethod == FacilitiesData::ProductionMethod::Manual)
            continue;
        BigInt gain;
        HitInfo info;
        OnManufactured(facility.Key, gain, info);
    }
}

void FacilitiesLogic::DecreaseHeartGauge(int32_t id) {
    FacilitiesData* facility = UserData::UserFacilities->Get(id);
    if (!facility) return;
    // The gauge is no field of its own but the inventory count of the item the facility
    // manufactures.
    const int32_t gauge = facility->Data->ManufacturingItemID;
    const int32_t secondsPerPoint = GameSetting::Int("HeartGaugeDecreaseTime");
    const BigInt count = UserData::UserInventory->GetCount(gauge);
    if (secondsPerPoint <= 0 || !HavePassed(secondsPerPoint, facility->m_receptionDt) || count <= 0) return;
    // One point for each span passed, at least one. At 60 seconds a point, 180 seconds cost 3; the
    // count held caps the loss, so a gauge at 2 loses 2 and the decrease isn't refused.
    const BigInt lost(std::max(Now().SecondsSince(facility->m_receptionDt) / secondsPerPoint, 1.0));
    // The time starts again only when points were really taken.
    if (ItemLogic::Decrease(gauge, std::min(lost, count))) facility->m_receptionDt = Now();
}

bool FacilitiesLogic::OnHeartMaximumReward(int32_t id, BigInt& gain, HitInfo& info) {
    const FacilitiesData* facility = UserData::UserFacilities->Get(id);
    if (!facility) return false;
    const int32_t gauge = facility->Data->ManufacturingItemID;
    if (!UserData::UserInventory->Have(gauge, GameSetting::Amount("MaxHeartGaugePoint"))) return false;
    // Hearts are paid through the normal harvest, so a full gauge alone isn't enough: the cycle
    // must be finished too. The gauge is reset only after that succeeded, otherwise it stays full
    // for another try.
    if (!OnManufactured(id, UserData::UserInventory->HeartID(), GameSetting::Amount("MaxHeartRewardItemCount"), gain,
                        info))
        return false;
    ItemLogic::Set(gauge, GameSetting::Amount("ResetHeartGaugePoint"));
    DateTime& fountain = UserData::UserDuration->m_fountain;
    // The fountain's gauge is the time since this moment, so moving it back fills the gauge: a
    // setting of 600 brings the show 600 seconds nearer.
    fountain = fountain.AddSeconds(-GameSetting::Int("MaxHeartRewardFountainGaugePoint"));
    return true;
}

bool FacilitiesLogic::OnLifeGivingWater() {
    // A reference into UserDuration: the assignment below restarts the wait, and OnFountainShow
    // shifts the same value.
    DateTime& lastGain = UserData::UserDuration->m_lifeGivingWaterGain;
    if (!HavePassed(GameSetting::Int("LifeGivingWaterGainTime"), lastGain)) return false;
    ItemLogic::Increase(GameSetting::Int("LifeGivingWaterGainItemID"), GameSetting::Int("LifeGivingWaterGainValue"),
                        false);
    lastGain = Now();
    return true;
}

bool FacilitiesLogic::HasPossibleFountainShow() {
    return HavePassed(GameSetting::Int("MaxFountainGaugePoint"), UserData::UserDuration->m_fountain);
}

BigInt FacilitiesLogic::FountainReward(std::string_view seconds, const BigInt& rate) {
    // A rate of 5 with a setting of 600 gives 3000, before capabilities raise it. Zero or less
    // ends here and pays nothing.
    const BigInt reward = rate * GameSetting::Int(seconds);
    if (reward <= 0) return 0;
    return UserData::UserCapability->Apply(reward, Group::System, Coverage::All, Effect::Increase_Fountain_Rewards);
}

FacilitiesLogic::FountainRewards FacilitiesLogic::GetFountainRewards() {
    return {FountainReward("FountainShowCompensationTimeForGold", UserData::NormalizedRegenPerGoldNotContainBuff()),
            FountainReward("FountainShowCompensationTimeForHeart", UserData::NormalizedRegenPerHeartNotContainBuff())};
}

bool FacilitiesLogic::OnFountainShow() {
    if (!HasPossibleFountainShow()) return false;
    const auto [gold, hearts] = GetFountainRewards();
    if (gold > 0) ItemLogic::Increase(UserData::UserInventory->GoldID(), gold, false);
    if (hearts > 0) ItemLogic::Increase(UserData::UserInventory->HeartID(), hearts, false);
    // The gauge starts from empty after a show, even if both rewards were zero.
    UserData::UserDuration->m_fountain = Now();

    DateTime& water = UserData::UserDuration->m_lifeGivingWaterGain;
    const int32_t wait = GameSetting::Int("LifeGivingWaterGainTime");
    // Only a wait still running is shortened. With a wait of 3600 seconds and a ratio of 0.5 the
    // last gain moves back 1800 seconds, so water comes half a wait sooner.
    if (Now().SecondsSince(water) < wait)
        water = water.AddSeconds(
            -(GameSetting::Float("FountainShowDecreseLifeGivingWaterGainTimeRatio") * static_cast<float>(wait)));
    QuestManager::Instance().Event(Quest::FountainShow);
    AchievementsManager::Instance().Event(Achievement::FountainShow);
    return true;
}

bool FacilitiesLogic::OnFoodStuff(const DSWhale_Foodstuff*& gain) {
    gain = nullptr;
    const auto* level = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    DateTime& lastGain = UserData::UserDuration->m_foodStuffGain;
    if (!level || !HavePassed(level->FoodStuffDuration, lastGain)) return false;
    // Drawing nothing still counts as carried out: the wait starts again and the answer is true
    // with gain null, so callers must check gain.
    gain = DrawFoodStuff(*level);
    if (gain) ItemLogic::Increase(gain->ItemID, gain->Count, false);
    lastGain = Now();
    return true;
}
