/*
 * Runs the rules for facilities on a small world of three: a Blowhole that is free and tapped, a
 * Quarry that yields 100 gold a minute and a Store without a cycle. Tests place facilities
 * directly, set the inventory and move the clock, then call the logic and check the payments and
 * the start times it leaves. Progress is kept as a start time rather than a counter, so many tests
 * compare the time elapsed. Expected numbers follow from the tables in SetUp.
 */
#include "economy_test.h"

#include "economy/facilities_logic.h"
#include "player/capability_rebuild.h"
#include "player/offline_manager.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;

class FacilitiesTest : public EconomyTest {
protected:
    enum : int32_t { Blowhole = 1, Quarry = 2, Store = 3 };
    void SetUp() override {
        // Goes first, so that the player exists before the tables of this fixture are filled.
        EconomyTest::SetUp();
        // The keys 1 to 5 are what the tests hand to Increase. The coverage decides whom a row
        // affects: "all" or the quarry alone.
        Rows<DSCapability>(
            "Key,CapabilityGroup,CapabilityType,CoverageType,Value,Base\n"
            "1,facilities,decrease_create_cost,all,0,100\n2,facilities,decrease_upgrade_cost,quarry,0,100\n"
            "3,item,increase_probability,all,2,100\n4,item,increase_probability,quarry,2,100\n"
            "5,system,increase_fountain_rewards,all,0,100\n");
        Rows<DSFacilities>(
            "Key,Type,InitRequiredItemID,InitRequiredValue,InitRewardPackageID,InitWorkerID,"
            "NextLevelRequiredItemID,NextLevelRequiredBaseValue,ManufacturingItemID,ManufacturingCount\n"
            "1,Blowhole,0,0,70,0,2,0,7,1\n2,Quarry,2,1000,70,50,2,1000,2,100\n3,Store,2,10,0,0,2,10,2,10\n");
        // The second row of the quarry ties grade 2 to level 5. A time of 0 gives the store no
        // cycle at all.
        Rows<DSFacilities_Setting>("Key,ConditionLevel,Grade,ProductionMethod,ManufacturingTime,UnloadkedObjectGroup\n"
                                   "Blowhole,1,1,manual,1,\nQuarry,1,1,auto,60,Shed\nQuarry,5,2,auto,60,Crane\n"
                                   "Store,1,1,auto,0,\n");
        Rows<DSFacilities_Worker>("Key,Type,NextLevelRequiredItemID,NextLevelRequiredBaseValue\n50,Miner,4,10\n");
        // The highest level listed, 5, is where a worker stops; levels 3 and 4 have no rows and
        // are still passed through.
        Rows<DSFacilities_Worker_Setting>("Key,Level\nMiner,1\nMiner,2\nMiner,5\n");
        // The store asks for a quarry of level 3 to be built, and for one inhabitant to reach
        // level 2.
        Rows<DSFacilities_Unlockconditions>("Key,Level,UnlockConditions,Value[0],Value[1]\n"
                                            "Store,1,facilities,2,3\nStore,2,character,0,1\n");
        Rows<DSPackage_Setting>("Key,ItemID,Count\n70,4,5\n");
        Settings("WorkerLevelUpCostIncreaseBase,150\nHeartGaugeDecreaseTime,30\nMaxHeartGaugePoint,30\n"
                 "MaxHeartRewardItemCount,15\nResetHeartGaugePoint,3\nMaxHeartRewardFountainGaugePoint,30\n"
                 "MaxFountainGaugePoint,180\nFountainShowCompensationTimeForGold,10\n"
                 "FountainShowCompensationTimeForHeart,0\nLifeGivingWaterGainTime,600\nLifeGivingWaterGainItemID,1\n"
                 "LifeGivingWaterGainValue,5\nFountainShowDecreseLifeGivingWaterGainTimeRatio,0.5\n");
    }
    // Puts the facility there without payment or conditions, at grade 1 with a cycle starting now.
    // Calling it again sets it up anew at the level asked for.
    static FacilitiesData& Own(int32_t id, int32_t level = 1) { return Facilities().Add(id, level, 1, 1, Now()); }
};

TEST_F(FacilitiesTest, LevelsCostAFifthMoreEach) {
    // The cost is 1000 times 1.2 to the power of level - 1, cut to a whole number only at the end:
    // level 9 gives 4299.8 and so 4299. Cutting at each level would lead to 4296.
    const std::pair<int32_t, int32_t> costs[] = {{1, 1000}, {2, 1200}, {3, 1440}, {4, 1728}, {9, 4299}};
    for (const auto& [level, cost] : costs) EXPECT_EQ(Own(Quarry, level).GetNextRequiredValue(), cost);
    // 20 percent off the 1200 of level 2 leaves 960.
    Capabilities().Increase(2, 20);
    EXPECT_EQ(Own(Quarry, 2).GetNextRequiredValue(), 960);
    EXPECT_EQ(Own(Store, 2).GetNextRequiredValue(), 12) << "the discount is the quarry's";

    FacilitiesWorkerData& worker = *Own(Quarry).Worker;
    // Half as much again for each level, from the base of 10: 22.5 and 33.75 lose their fractions.
    // The four steps lead from level 1 to 5.
    for (const int32_t cost : {10, 15, 22, 33}) {
        EXPECT_EQ(worker.GetNextRequiredValue(), cost);
        worker.LevelUp(worker.Level + 1);
    }
    EXPECT_TRUE(worker.IsMaxLevel());
}

TEST_F(FacilitiesTest, RatesCountModifiersAndThenSeconds) {
    const auto rate = [] { return Own(Quarry).RegenPerCost(ItemContainer::CostType::Gold); };
    EXPECT_EQ(rate(), 1);
    Capabilities().Increase(3, 150);
    EXPECT_EQ(rate(), 2) << "150 in 60 seconds";
    // The modifiers multiply, 100 * 1.5 * 2.5 = 375, and the division by 60 comes last. Dividing
    // first would give 1 * 1.5 * 2.5, which is 3 instead of 6.
    Capabilities().Increase(4, 250);
    EXPECT_EQ(rate(), 6) << "375 in 60 seconds";
    EXPECT_EQ(Own(Store).RegenPerCost(ItemContainer::CostType::Gold), 0) << "no cycle, no rate";
}

TEST_F(FacilitiesTest, PartsOfTheModelComeWithLevelAndGrade) {
    FacilitiesData& quarry = Own(Quarry, 4);
    EXPECT_THAT(quarry.m_unlockedGameObjects, ElementsAre("Shed"));
    // The crane's row asks for level 5 and grade 2, so the level alone adds nothing.
    quarry.LevelUp(5);
    EXPECT_THAT(quarry.m_unlockedGameObjects, ElementsAre("Shed"));
    quarry.GradeUp(2);
    EXPECT_THAT(quarry.m_unlockedGameObjects, ElementsAre("Shed", "Crane"));
}

TEST_F(FacilitiesTest, ConditionsGateEachLevel) {
    // A key that is in no table counts as locked.
    EXPECT_FALSE(Facilities().UnlockConditionsCheck(99));
    EXPECT_FALSE(Facilities().UnlockConditionsCheck(Store));
    Own(Quarry, 2);
    EXPECT_FALSE(Facilities().UnlockConditionsCheck(Store));
    Own(Quarry, 3);
    EXPECT_TRUE(Facilities().UnlockConditionsCheck(Store));
    // Now that the store stands at level 1, the same check asks for the conditions of level 2.
    Own(Store);
    EXPECT_FALSE(Facilities().UnlockConditionsCheck(Store)) << "somebody has to live here first";
    UserData::UserCharacter->Add(CharacterData::Create("ann", 1));
    EXPECT_TRUE(Facilities().UnlockConditionsCheck(Store));
}

TEST_F(FacilitiesTest, TheSaveFileKeepsWhatIsAheadAndTheCycles) {
    Own(Quarry, 5);
    Facilities().Save();
    const DateTime began = Now();
    // Moves the clock on so that a start time kept from the save differs from one set on loading.
    Later(100);
    // The rows hold level, grade and worker level. For each the higher value wins: level 5 comes
    // from the save, grade 2 and worker level 4 from here. The Blowhole isn't in the save, so its
    // cycle starts now.
    Facilities().Load({{Quarry, 3, 2, 4}, {Blowhole, 1, 1, 0}});
    const FacilitiesData& quarry = *Facilities().Get(Quarry);
    EXPECT_EQ(quarry.Level, 5);
    EXPECT_EQ(quarry.Grade, 2);
    EXPECT_EQ(quarry.Worker->Level, 4);
    EXPECT_NEAR(quarry.m_receptionDt.SecondsSince(began), 0, 1);
    EXPECT_NEAR(Facilities().Get(Blowhole)->m_receptionDt.SecondsSince(Now()), 0, 1);
}

TEST_F(FacilitiesTest, GoOnWhenAClockThatWasAheadIsPutRight) {
    // A start a year ahead would pay nothing for that year, so loading pulls such times back to
    // the present.
    Own(Quarry).m_receptionDt = Now().AddSeconds(31'536'000);
    UserData::UserDuration->m_lifeGivingWaterGain = Now().AddSeconds(31'536'000);
    Facilities().Save();
    UserData::UserDuration->Save();
    Facilities().Load({{Quarry, 1, 1, 1}});
    UserData::UserDuration->Load();
    EXPECT_NEAR(Facilities().Get(Quarry)->m_receptionDt.SecondsSince(Now()), 0, 1);
    EXPECT_NEAR(UserData::UserDuration->m_lifeGivingWaterGain.SecondsSince(Now()), 0, 1);
}

TEST_F(FacilitiesTest, BuildingIsPaidOrDoesNotHappen) {
    // 20 percent off 1000 makes the price 800: 799 is one short, and 801 leaves 1.
    Capabilities().Increase(1, 20);
    Inventory().Set(Gold, 799);
    const Log::Capture log;
    EXPECT_FALSE(FacilitiesLogic::OnCreateFacilities(Quarry));
    EXPECT_THAT(log.Errors(), IsEmpty()) << "to be poor is no mistake";
    EXPECT_TRUE(Facilities().IsLock(Quarry));
    EXPECT_EQ(Inventory().Gold(), 799);

    Inventory().Set(Gold, 801);
    EXPECT_TRUE(FacilitiesLogic::OnCreateFacilities(Quarry));
    EXPECT_EQ(Inventory().Gold(), 1);
    EXPECT_EQ(Inventory().Heart(), 5) << "its package";
    EXPECT_FALSE(FacilitiesLogic::OnCreateFacilities(Quarry));

    // The Blowhole names the same package as the quarry, but costs nothing, and then the package
    // isn't handed out.
    EXPECT_TRUE(FacilitiesLogic::OnCreateFacilities(Blowhole));
    EXPECT_EQ(Inventory().Heart(), 5) << "what is free brings nothing";
}

TEST_F(FacilitiesTest, GradesAreFreeAndLevelsArePaid) {
    FacilitiesData& quarry = Own(Quarry, 5);
    EXPECT_FALSE(FacilitiesLogic::OnUpgradeFacilities(Quarry)) << "not without any gold";
    Inventory().Set(Gold, 2080);
    // At level 5 the grade is due before the next level. It leaves the gold as it was; the call
    // after it pays for level 6.
    EXPECT_TRUE(FacilitiesLogic::OnUpgradeFacilities(Quarry));
    EXPECT_EQ(quarry.Grade, 2);
    EXPECT_EQ(Inventory().Gold(), 2080);
    EXPECT_TRUE(FacilitiesLogic::OnUpgradeFacilities(Quarry));
    EXPECT_EQ(quarry.Level, 6);
    EXPECT_EQ(Inventory().Gold(), 7) << "2073 for level 5";
    EXPECT_FALSE(FacilitiesLogic::OnUpgradeFacilities(Quarry));
}

TEST_F(FacilitiesTest, WhatIsNotOwnedIsRefused) {
    // There is plenty of each currency, so a refusal can only come from the missing facility, and
    // a wrong payment would show in the balance.
    for (const int32_t item : {Gold, Heart, Gauge}) Inventory().Set(item, 1'000'000);
    BigInt gain;
    HitInfo info;
    EXPECT_FALSE(FacilitiesLogic::OnUpgradeFacilities(Quarry));
    EXPECT_FALSE(FacilitiesLogic::OnUpgradeWorker(Quarry));
    EXPECT_FALSE(FacilitiesLogic::OnManufactured(Quarry, gain, info));
    EXPECT_FALSE(FacilitiesLogic::OnManufactured(Quarry, Gold, 100, gain, info));
    EXPECT_FALSE(FacilitiesLogic::OnHeartMaximumReward(Blowhole, gain, info));
    FacilitiesLogic::DecreaseHeartGauge(Blowhole);
    for (const int32_t item : {Gold, Heart, Gauge}) EXPECT_EQ(Inventory().GetCount(item), 1'000'000);
}

TEST_F(FacilitiesTest, AWorkerStopsAtTheLastLevel) {
    const FacilitiesData& quarry = Own(Quarry);
    Inventory().Set(Heart, 1000);
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(FacilitiesLogic::OnUpgradeWorker(Quarry));
    EXPECT_FALSE(FacilitiesLogic::OnUpgradeWorker(Quarry));
    EXPECT_EQ(quarry.Worker->Level, 5);
    // The refused fifth call costs nothing: 1000 - 80 = 920.
    EXPECT_EQ(Inventory().Heart(), 1000 - 10 - 15 - 22 - 33);
}

TEST_F(FacilitiesTest, ACollectionPaysOneCycleAndKeepsTheOneUnderWay) {
    const FacilitiesData& quarry = Own(Quarry);
    BigInt gain;
    HitInfo info;
    Later(59);
    EXPECT_FALSE(FacilitiesLogic::OnManufactured(Quarry, gain, info));
    // Makes 250 seconds in all: four full cycles and 10 seconds of a fifth. One cycle is paid, and
    // the start moves to 10 seconds ago, so the other three bring nothing.
    Later(191);
    // The refusal while offline must leave the start time alone, or the collection after it would
    // fail.
    OfflineManager::Instance().OfflineMode = true;
    EXPECT_FALSE(FacilitiesLogic::OnManufactured(Quarry, gain, info)) << "nobody is there";
    OfflineManager::Instance().OfflineMode = false;
    EXPECT_TRUE(FacilitiesLogic::OnManufactured(Quarry, gain, info));
    EXPECT_EQ(gain, 100);
    EXPECT_EQ(Inventory().Gold(), 100);
    EXPECT_NEAR(Now().SecondsSince(quarry.m_receptionDt), 10, 0.01);
}

TEST_F(FacilitiesTest, GoOnWhenTheClockIsSetBackMeanwhile) {
    const FacilitiesData& quarry = Own(Quarry);
    BigInt gain;
    HitInfo info;
    Later(59);
    Later(-50);
    // The clock stands 9 seconds after the start, so this is just an unfinished cycle.
    EXPECT_FALSE(FacilitiesLogic::OnManufactured(Quarry, gain, info)) << "by so little that it can wait";
    // Now the start lies almost an hour ahead. Waiting for it would stop the quarry, so one cycle
    // is paid and the next starts at the present time.
    Later(-3600);
    EXPECT_TRUE(FacilitiesLogic::OnManufactured(Quarry, gain, info));
    EXPECT_EQ(gain, 100);
    EXPECT_EQ(quarry.m_receptionDt, Now());
    EXPECT_FALSE(FacilitiesLogic::OnManufactured(Quarry, gain, info));

    // The water and the fountain follow the same rule: a start in the future counts as due.
    UserData::UserDuration->m_lifeGivingWaterGain = UserData::UserDuration->m_fountain = Now().AddHours(1);
    EXPECT_TRUE(FacilitiesLogic::OnLifeGivingWater());
    EXPECT_TRUE(FacilitiesLogic::OnFountainShow());
}

TEST_F(FacilitiesTest, WithoutACycleOnlyATapCollects) {
    Own(Store);
    // With a time of 0 a cycle would be finished at every moment, so the automatic collection has
    // to pass over such a facility.
    FacilitiesLogic::CollectFinishedCycles();
    EXPECT_EQ(Inventory().Gold(), 0);
    BigInt gain;
    HitInfo info;
    EXPECT_TRUE(FacilitiesLogic::OnManufactured(Store, gain, info));
    EXPECT_EQ(Inventory().Gold(), 10);
}

TEST_F(FacilitiesTest, TheHeartGaugePaysBeforeItStartsAnew) {
    Own(Blowhole);
    Inventory().Set(Gauge, 30);
    // Starts the wait between two taps, which one second ends below.
    UserData::UserDuration->m_fountain = Now();
    BigInt gain;
    HitInfo info;
    EXPECT_FALSE(FacilitiesLogic::OnHeartMaximumReward(Blowhole, gain, info)) << "too quick a tap";
    EXPECT_EQ(Inventory().GetCount(Gauge), 30) << "loses nothing";
    Later(1);
    EXPECT_TRUE(FacilitiesLogic::OnHeartMaximumReward(Blowhole, gain, info));
    EXPECT_EQ(Inventory().Heart(), 15);
    // The gauge falls to its reset value of 3, not to 0, and the fountain gains 30 seconds: 1 has
    // passed, and 31 are counted.
    EXPECT_EQ(Inventory().GetCount(Gauge), 3);
    EXPECT_NEAR(Now().SecondsSince(UserData::UserDuration->m_fountain), 31, 0.01);
    EXPECT_FALSE(FacilitiesLogic::OnHeartMaximumReward(Blowhole, gain, info));

    Inventory().Set(Gauge, 10);
    // A point is lost every 30 seconds, so 95 seconds cost three. The time is used up with them,
    // and a second call at the same moment takes nothing.
    Later(95);
    FacilitiesLogic::DecreaseHeartGauge(Blowhole);
    EXPECT_EQ(Inventory().GetCount(Gauge), 7);
    FacilitiesLogic::DecreaseHeartGauge(Blowhole);
    EXPECT_EQ(Inventory().GetCount(Gauge), 7);
}

TEST_F(FacilitiesTest, AFountainShowPaysAndHurriesTheWater) {
    // The payment uses the rate cut to three figures: 12,300 * 10 seconds * 2 = 246,000. The full
    // rate would give 246,900.
    UserData::RegenPerGoldNotContainBuff = 12'345;
    UserData::UserDuration->m_fountain = Now();
    EXPECT_FALSE(FacilitiesLogic::OnFountainShow());
    Later(180);
    UserData::UserDuration->m_lifeGivingWaterGain = Now().AddSeconds(-100);
    EXPECT_FALSE(FacilitiesLogic::OnLifeGivingWater());
    Capabilities().Increase(5, 200);
    EXPECT_TRUE(FacilitiesLogic::OnFountainShow());
    EXPECT_EQ(Inventory().Gold(), 246'000) << "10 seconds of 12.3A, doubled";
    EXPECT_FALSE(FacilitiesLogic::OnFountainShow());
    // The show takes half of the whole 600 seconds off the wait, 100 + 300 = 400. Half of the 500
    // still missing would give 350.
    EXPECT_NEAR(Now().SecondsSince(UserData::UserDuration->m_lifeGivingWaterGain), 400, 0.01);
    // The remaining 200 seconds complete the 600 that the water needs.
    Later(200);
    EXPECT_TRUE(FacilitiesLogic::OnLifeGivingWater());
    EXPECT_EQ(Inventory().Water(), 5);
}

TEST_F(FacilitiesTest, TheWhaleFindsFoodByRarity) {
    // Ratios of 0, 100 and 0 leave nothing to chance: the draw must end at the rare row, three
    // pieces of item 41.
    Rows<DSWhale_Level>("Key,FoodStuffDuration,FoodStuffRatio[0],FoodStuffRatio[1],FoodStuffRatio[2]\n1,60,0,100,0\n");
    Rows<DSWhale_Foodstuff>("Key,ItemID,Count,Weight\nNormal,1,1,1\nRare,41,3,1\nSpecial,2,1,1\n");
    UserData::Level = 1;
    UserData::UserDuration->m_foodStuffGain = Now();
    const DSWhale_Foodstuff* gain = nullptr;
    EXPECT_FALSE(FacilitiesLogic::OnFoodStuff(gain));
    Later(60);
    EXPECT_TRUE(FacilitiesLogic::OnFoodStuff(gain));
    ASSERT_TRUE(gain);
    EXPECT_EQ(Inventory().GetCount(Growth), 3);
}
}  // namespace
