/*
 * Exercises held items and the arithmetic around them: counting, loading against a save,
 * modifiers, exchange of a surplus and purchases. Where a rule comes from a table, the test first
 * fills the rows from CSV text, then acts through Inventory() or ItemLogic and reads the counts
 * back. Inventory, capabilities and the flags in UserData are shared state, so the order of calls
 * within a test matters.
 */
#include "economy_test.h"

#include "economy/item_logic.h"
#include "player/capability_rebuild.h"
#include "ui/game_notification_manager.h"

namespace {
using testing::ElementsAre;
using Coverage = CapabilityData::CoverageType;

class ItemTest : public EconomyTest {};

TEST_F(ItemTest, AnItemIsHeldWhileThereIsMoreThanNothing) {
    Inventory().Set(Gold, 100);
    EXPECT_FALSE(Inventory().Decrease(Gold, 101)) << "never more than there is";
    EXPECT_EQ(Inventory().Gold(), 100);
    EXPECT_TRUE(Inventory().Decrease(Gold, 100));
    EXPECT_FALSE(Inventory().Has(Gold));
    // Asked by item, a need of 0 still fails once the item is gone; asked by cost type, the same
    // need of 0 is met.
    EXPECT_FALSE(Inventory().Have(Gold, 0));
    EXPECT_TRUE(Inventory().Have(ItemContainer::CostType::Gold, 0));
    Inventory().Increase(Gold, BigInt::Power(10, 30), true);
    EXPECT_EQ(Inventory().Gold(), BigInt::Power(10, 30));
    // Item names are matched without regard to case, and Check clears the mark that the increase
    // above has set.
    EXPECT_TRUE(Inventory().IsNew("gold"));
    Inventory().Check("GOLD");
    EXPECT_FALSE(Inventory().IsNew(Gold));
}

TEST_F(ItemTest, TheSaveFileOutdoesTheServerOnlyInWhatTheGameCountsAndOnlyWhenItIsNoOlder) {
    Inventory().Set(Gold, BigInt::Power(10, 25));
    Inventory().Set(Stone, 50);
    Inventory().Set(Heart, 7);
    Inventory().Save();
    // The save time is cut to whole seconds, the unit in which Load compares it with the server's
    // time.
    const auto savedAt = static_cast<uint64_t>(UserData::LastSyncDate.ToWholeUnixSeconds());
    const std::vector<ServerParameter::Item> server{{Gold, "100"}, {Stone, "30"}, {Water, "no number"}};

    // With equal times the saved gold beats the server's 100, but stones follow the server down
    // from 50 to 30. A count that can't be read as a number becomes 0.
    Inventory().Load(savedAt, server);
    EXPECT_EQ(Inventory().Gold(), BigInt::Power(10, 25));
    EXPECT_EQ(Inventory().Stone(), 30) << "the server alone counts stones";
    EXPECT_EQ(Inventory().Heart(), 7) << "new to the server";
    EXPECT_EQ(Inventory().Water(), 0);

    // One second newer is enough for the server to win outright: hearts, which it doesn't list,
    // drop from 7 to 0.
    Inventory().Load(savedAt + 1, server);
    EXPECT_EQ(Inventory().Gold(), 100) << "the server has heard more since";
    EXPECT_EQ(Inventory().Heart(), 0);
}

TEST_F(ItemTest, AnItemThatTheTablesLostIsKept) {
    const Log::Capture log;
    Inventory().Load(0, {{999, "5"}});
    Inventory().Save();
    // The server lists nothing this time, so the 5 can only come from the save.
    Inventory().Load(0, {});
    EXPECT_EQ(Inventory().GetCount(999), 5);
}

TEST_F(ItemTest, ProducedAmountsGrowByWhatCoversTheirProducer) {
    Rows<DSCapability>("Key,CapabilityGroup,CapabilityType,CoverageType,Value,Base\n"
                       "1,item,increase_probability,all,2,100\n2,item,increase_probability,aquarium,2,100\n"
                       "3,item,increase_probability,facilities,2,100\n4,item,increase_probability,blowhole,2,100\n"
                       "5,item,increase_probability,all,4,100\n");
    // Each percentage is a different prime factor (2, 3, 5, 7, 11), so a product shows which rows
    // took part. Row 5 is for item 4, and its 11 must never show up in gold.
    const int32_t percent[] = {200, 300, 500, 700, 1100};
    for (int32_t id = 1; id <= 5; ++id) Capabilities().Increase(id, percent[id - 1]);
    // An aquarium gets all, aquarium and facilities, 2 * 3 * 5 = 30, so 10 gold become 300. The
    // blowhole isn't covered by facilities and gets 2 * 7, while the quarry has no row of its own
    // and gets 2 * 5.
    const std::pair<Coverage, int32_t> cases[] = {
        {Coverage::All, 2}, {Coverage::Aquarium, 2 * 3 * 5}, {Coverage::Blowhole, 2 * 7}, {Coverage::Quarry, 2 * 5}};
    for (const auto& [coverage, factor] : cases) {
        HitInfo info;
        EXPECT_EQ(ItemLogic::Calculator(Gold, 10, coverage, info, nullptr), 10 * factor)
            << "coverage " << static_cast<int>(coverage);
    }
}

TEST_F(ItemTest, AResidentsOwnChanceDoublesTheirHarvest) {
    Rows<DSCapability>("Key,CapabilityGroup,CapabilityType,CoverageType,Value,Base\n"
                       "5,item,increase2x_change,character,4,0\n");
    Capabilities().Increase(5, 100);
    DSCharacter_Setting lucky, unlucky;
    lucky.Increase2xChange = 100;
    HitInfo info;
    // The capability stands at 100 for both calls, yet this harvest stays at 2: only the
    // resident's own setting differs.
    EXPECT_EQ(ItemLogic::Calculator(Heart, 2, Coverage::Character, info, &unlucky), 2);
    EXPECT_FALSE(info.m_2x);
    EXPECT_EQ(ItemLogic::Calculator(Heart, 2, Coverage::Character, info, &lucky), 4);
    EXPECT_TRUE(info.m_2x);
}

TEST_F(ItemTest, WhatAFullyGrownHelperCannotUseIsExchangedOnce) {
    Rows<DSNpc>("Key,Type,InitRequiredItemID,InitRequiredValue\n9,Crab,41,40\n");
    Rows<DSNpc_Setting>("Key,Level,NextLevelRequiredItemID,NextLevelRequiredValue\nCrab,1,41,60\n");
    Rows<DSNpc_Replacement>("Key,NpcID,ReplacementItemID,ReplacementItemValue\n41,9,4,10\n");
    // The helper can use 40 + 60 = 100 in all. From 90, adding 30 fills up to 100 and turns the
    // other 20 into 20 * 10 = 200 hearts. From 150 just the new 30 are exchanged, for 300; the 50
    // already above the limit stay as they are.
    struct {
        int32_t before, count, after, hearts;
    } const cases[] = {{90, 5, 95, 0}, {90, 30, 100, 200}, {150, 30, 150, 300}};
    for (const auto& each : cases) {
        Inventory().Set(Growth, each.before);
        Inventory().Set(Heart, 0);
        ItemLogic::Increase(Growth, each.count, false);
        EXPECT_EQ(Inventory().GetCount(Growth), each.after) << each.before;
        EXPECT_EQ(Inventory().Heart(), each.hearts) << each.before;
    }
}

TEST_F(ItemTest, PlayersAreShownWhatCameUnlessItIsMoney) {
    Rows<DSCharacter_Prop>("Key,Type\n20,head\n");
    ItemLogic::Increase(Gold, 5, true);
    EXPECT_FALSE(GameNotificationManager::Instance().Any());
    EXPECT_FALSE(UserData::RefreshCapability);
    ItemLogic::Increase(Hat, 1, true);
    EXPECT_TRUE(GameNotificationManager::Instance().Any());
    EXPECT_TRUE(UserData::RefreshCapability) << "things to wear may change the modifiers";
    EXPECT_TRUE(Inventory().IsNewHeadParts());
}

TEST_F(ItemTest, APurchaseIsPaidOrDoesNotHappen) {
    DSItem_Saleprice price;
    price.intIndex = Hat;
    price.SalePriceItemID = Gold;
    price.SalePriceValue = "30";
    Inventory().Set(Gold, 50);
    EXPECT_TRUE(ItemLogic::Buy(price));
    // The first purchase left 20 of the 50 gold, less than the price of 30, so this one must
    // change neither the gold nor the hats.
    EXPECT_FALSE(ItemLogic::Buy(price));
    EXPECT_EQ(Inventory().Gold(), 20);
    EXPECT_EQ(Inventory().GetCount(Hat), 1);
}
}  // namespace
