/*
 * Checks how everything a player owns is turned into production rates, costs and offline time. A
 * test fills the tables, adds facilities, whales, visitors, items or buffs, and calls
 * BuildCapability, which works the results out anew and leaves them in UserData. Buffs also run
 * out by the clock; a change in them raises RefreshCapability, and the next build lowers it again.
 */
#include "../economy/economy_test.h"

#include "economy/buff_manager.h"
#include "player/capability_rebuild.h"
#include "player/offline_manager.h"

namespace {
using testing::ElementsAre;

class RebuildTest : public EconomyTest {
protected:
    void SetUp() override {
        EconomyTest::SetUp();
        // For the increase_probability rows, Value is the item whose amount grows: 2 is what the
        // quarry makes and counts in RegenPerGold, 4 is what residents make and counts in
        // RegenPerHeart.
        Rows<DSCapability>(
            "Key,CapabilityGroup,CapabilityType,CoverageType,Value,Base,Desc_Kor\n"
            "1,item,increase_probability,character,4,100,하트 {0}%\n2,item,increase_probability,all,2,100\n"
            "3,item,increase_probability,all,4,100\n4,item,increase_probability,quarry,2,100\n"
            "5,item,increase2x_change,character,4,100\n6,system,increase_offline_time,all,0,100\n"
            "7,facilities,decrease_upgrade_cost,all,0,100\n");
        // The quarry makes 50 of item 2 in a cycle; a level brings 200 % and a grade 300 %.
        Rows<DSFacilities>("Key,Type,NextLevelRequiredBaseValue,LevelCapabilityID,LevelCapabilityValue,"
                           "ManufacturingItemID,ManufacturingCount,GradeCapabilityID,GradeCapabilityValue\n"
                           "2,Quarry,1000,4,200,2,50,2,300\n");
        Rows<DSFacilities_Setting>("Key,ConditionLevel,Grade,ProductionMethod,ManufacturingTime\nQuarry,1,1,auto,1\n");
        Settings("CharacterIncrease2xCapabilityID,5\nCharacterProductItemID,4\nCharacterProductItemCount,10\n");
    }
};

TEST_F(RebuildTest, LevelsAndGradesCountFromTheSecondOn) {
    // Level 1 and grade 1 bring no percentage, so the plain 50 remains and capability 4 isn't even
    // entered.
    Facilities().Add(2, 1, 1, 0, Now());
    UserData::BuildCapability();
    EXPECT_EQ(UserData::RegenPerGold, 50);
    EXPECT_EQ(UserData::RegenPerHeart, 10);
    EXPECT_FALSE(Capabilities().Has(4));

    // Level 4 is three steps of 200 % and grade 2 one step of 300 %: 50 * 2 * 2 * 2 * 3 = 1200.
    Facilities().Add(2, 4, 2, 0, Now());
    UserData::BuildCapability();
    EXPECT_EQ(UserData::RegenPerGold, 50 * 8 * 3);
}

TEST_F(RebuildTest, WhaleSkillsVisitorsAndTheAquariumAdd) {
    Rows<DSWhale_Status>("Key,CapabilityID[0],CapabilityValue[0]\n1,1,200\n");
    Rows<DSSpecial>("Key,Function\n30,time\n31,business\n");
    Rows<DSSpecial_Setting>("Key,Value\ntime,600\nbusiness,20\n");
    // The first reward needs no active pet and gives 300 %; the second needs five and must stay
    // out.
    Rows<DSAquarium_Rewards>("Key,Type,ActiveCount,CapabilityValue\n1,aquarium_pet,0,300\n2,aquarium_pet,5,900\n");
    // Skill level 3 counts as two steps of 200 %, which is the factor 4 in the hearts below.
    UserData::UserWhaleStatus->Add(WhaleStatusData::Create(1, 3));
    UserData::UserSpecial->Add(SpecialData::Create(30));
    UserData::UserSpecial->Add(SpecialData::Create(31));
    Facilities().Add(2, 1, 1, 0, Now());
    UserData::BuildCapability();
    EXPECT_EQ(UserData::RegenPerHeart, 10 * 4 * 3);
    EXPECT_EQ(UserData::OfflineAllowableIncreasedTime, 600);
    // Visitor 31 takes 20 % off the quarry's 1000.
    EXPECT_EQ(Facilities().Get(2)->GetNextRequiredValue(), 800) << "costs follow at once";
}

TEST_F(RebuildTest, AVisitorHelpsUntilTheirLastDayIsOver) {
    Rows<DSSpecial>("Key,Function,UseExpired\n31,business,1\n");
    Rows<DSSpecial_Setting>("Key,Value\nbusiness,20\n");
    auto visitor = SpecialData::Create(31);
    visitor->m_expiredDate = Now().AddSeconds(60);
    UserData::UserSpecial->Add(std::move(visitor));
    Facilities().Add(2, 1, 1, 0, Now());
    UserData::BuildCapability();
    // The steps add up: after 59 seconds the visitor still helps, after 61 the price is back at
    // 1000. KeepCapability has to notice this by itself, as nothing calls BuildCapability in
    // between.
    for (const auto& [seconds, price] : {std::pair(59, 800), {2, 1000}}) {
        Later(seconds);
        UserData::KeepCapability();
        EXPECT_EQ(Facilities().Get(2)->GetNextRequiredValue(), price);
    }
}

TEST_F(RebuildTest, ThingsOwnedTogetherCountUpToALimitOnceTheMagicIsThere) {
    // Each owned item of the group brings 200 % to capability 2, but no more than two of them
    // count.
    Rows<DSItem_Mysticability>("Key,CapabilityValue,GroupID,Limit\n2,200,1,2\n");
    Rows<DSItem_Mysticability_Group>("Key,ItemID\n1,20\n1,21\n1,22\n1,23\n");
    const Log::Capture log;
    Inventory().Set(20, 1);
    Inventory().Set(21, 1);
    auto resident = CharacterData::Create("ann", 1);
    // The third item is held by a resident, so the owned ones reach beyond the limit wherever they
    // are kept.
    resident->m_inventory = {22};
    UserData::UserCharacter->Add(std::move(resident));
    Facilities().Add(2, 1, 1, 0, Now());
    UserData::BuildCapability();
    EXPECT_EQ(UserData::RegenPerGold, 50);
    UserData::AppliedMysticability = true;
    UserData::BuildCapability();
    EXPECT_EQ(UserData::RegenPerGoldNotContainBuffAndMysticability, 50);
    // Two of the three items count: 50 * 2 * 2 = 200. Without the limit it would be 400.
    EXPECT_EQ(UserData::RegenPerGold, 200);
}

TEST_F(RebuildTest, BuffsRaiseTheRatesForAWhile) {
    // Buff 1 stacks its strength but not its time, buff 2 neither, and buff 3 both.
    Rows<DSBuff>("Key,Duration,StackableCapability,StackableDuration,ResetProductionCycle\n1,60,1,0,0\n2,90,0,0,0\n"
                 "3,600,1,1,0\n");
    Rows<DSBuff_Setting>("Key,CapabilityID,CapabilityValue\n1,2,200\n2,3,300\n3,2,100\n");
    Facilities().Add(2, 1, 1, 0, Now());
    BuffContainer& buffs = *UserData::UserBuff;
    const DateTime began = Now();
    for (int i = 0; i < 3; ++i) buffs.Add(3);
    // Three times 600 seconds, with a second's tolerance for the clock.
    EXPECT_NEAR(buffs.Get(3)->m_endTime.SecondsSince(began), 1800, 1);
    EXPECT_EQ(buffs.Get(3)->m_stack, 3);
    buffs.Remove(3);

    for (int i = 0; i < 3; ++i) buffs.Add(1);
    buffs.Add(2);
    buffs.Add(2);
    // Three uses of buff 1 still end after 60 seconds, not 180.
    EXPECT_NEAR(buffs.Get(1)->m_endTime.SecondsSince(began), 60, 1);
    BuffManager::Instance().Refresh();
    EXPECT_TRUE(UserData::RefreshCapability);
    UserData::BuildCapability();
    // Buff 1 counts three times, 2 * 2 * 2 = 8; buff 2 was used twice but triples the hearts only
    // once, from 10 to 30.
    EXPECT_EQ(UserData::RegenPerGold, 50 * 8);
    EXPECT_EQ(UserData::RegenPerHeart, 30);
    EXPECT_EQ(UserData::RegenPerGoldNotContainBuff, 50);
    EXPECT_FALSE(UserData::RefreshCapability);

    // 61 seconds pass, enough to end buff 1 but not buff 2, which lasts 90.
    Frames(610, 0.1);
    EXPECT_FALSE(buffs.Has(1)) << "ended by itself";
    EXPECT_TRUE(buffs.Has(2));
    EXPECT_TRUE(UserData::RefreshCapability);
    buffs.Save();
    buffs.Load();
    EXPECT_TRUE(buffs.Has(2));
    // Now 121 seconds have passed since the start. Load itself must drop buff 2, since no frame
    // runs here to end it.
    Later(60);
    buffs.Load();
    EXPECT_EQ(buffs.Count(), 0u) << "ended while the game was closed";
}

TEST_F(RebuildTest, OnlyBuffsThatStackKeepTheStackOfAnOlderGame) {
    Rows<DSBuff>("Key,Duration,StackableCapability\n1,60,1\n2,60,0\n");
    Rows<DSBuff_Setting>("Key,CapabilityID,CapabilityValue\n1,2,200\n2,2,200\n");
    BuffContainer& buffs = *UserData::UserBuff;
    for (const int32_t id : {1, 2}) {
        buffs.Add(id);
        // Writing the stack directly plays a save in which both buffs had reached 10; Load then
        // corrects the one that can't stack.
        buffs.Get(id)->m_stack = 10;
    }
    buffs.Save();
    buffs.Load();
    EXPECT_EQ(buffs.Get(1)->m_stack, 10);
    EXPECT_EQ(buffs.Get(2)->m_stack, 1);
}

TEST_F(RebuildTest, NoBuffLastsUntilADateThatAWrongClockHasShown) {
    Rows<DSBuff>("Key,Duration,StackableDuration\n1,60,1\n");
    Rows<DSBuff_Setting>("Key,CapabilityID,CapabilityValue\n1,2,200\n");
    BuffContainer& buffs = *UserData::UserBuff;
    const DateTime right = Now();
    // Under a clock that is 5 hours or 400 days ahead, three uses of 60 seconds give an end that
    // looks right. Once the clock is set back, that end lies much further off than 180 seconds,
    // and the buff must go.
    for (const double ahead : {5 * 3600.0, 400 * 86'400.0}) {
        for (const bool isClosed : {false, true}) {
            SetNow(right.AddSeconds(ahead));
            for (int i = 0; i < 3; ++i) buffs.Add(1);
            buffs.Save();
            buffs.Load();
            EXPECT_TRUE(buffs.Has(1));
            SetNow(right);
            // Both ways of noticing are tried: loading the save, and refreshing while the game
            // runs.
            isClosed ? buffs.Load() : BuffManager::Instance().Refresh();
            EXPECT_FALSE(buffs.Has(1)) << ahead << isClosed;
        }
    }
    // The counter-check: the same three uses under the right clock are a proper stack and must
    // stay.
    for (int i = 0; i < 3; ++i) buffs.Add(1);
    BuffManager::Instance().Refresh();
    EXPECT_TRUE(buffs.Has(1));
}

TEST_F(RebuildTest, WhatIsAskedForDuringARebuildWaitsForTheNext) {
    std::vector<std::string> order;
    UserData::AfterRefreshCapability([&] {
        order.push_back("first");
        // Added while the callbacks are being run, so it has to wait for the next build. Otherwise
        // a callback that asks again each time would never let the build finish.
        UserData::AfterRefreshCapability([&] { order.push_back("next time"); });
    });
    UserData::AfterRefreshCapability([&] { order.push_back("second"); });
    UserData::BuildCapability();
    EXPECT_THAT(order, ElementsAre("first", "second"));
    UserData::BuildCapability();
    EXPECT_THAT(order, ElementsAre("first", "second", "next time"));
}

TEST_F(RebuildTest, UpgradesTellWhatTheyWouldBring) {
    // 120 % of 50 is 60, so the gain is 10 even before a quarry stands.
    EXPECT_EQ(UserData::GetNextRegenPerCost(4, 120), 10) << "a new quarry makes 50 in a cycle";
    Facilities().Add(2, 2, 1, 0, Now());
    UserData::BuildCapability();
    // At level 2 the quarry makes 50 * 2 = 100, and a fifth of that is 20.
    EXPECT_EQ(UserData::GetNextRegenPerCost(4, 120), 20);
    // Capability 1 concerns the hearts of residents: half of 10 is 5.
    EXPECT_EQ(UserData::GetNextRegenPerCost(1, 150), 5);
    EXPECT_EQ(UserData::GetNextRegenPerCost(2, 120), 0) << "of no facility";
    EXPECT_EQ(UserData::GetNextRegenPerCost(7, 120), 0);
    EXPECT_EQ(UserData::GetNextRegenPerCost(4, 0), 0);

    const FacilitiesData& quarry = *Facilities().Get(2);
    EXPECT_EQ(quarry.NextGainText(4, 120), "+20");
    // With no gain to name, the text comes from the row's description with the percentage filled
    // in.
    EXPECT_EQ(quarry.NextGainText(1, 150), "하트 150%") << "it makes none in its cycles";
}
}  // namespace
