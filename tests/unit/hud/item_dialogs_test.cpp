/*
 * Drives the dialogs for missing, single and multiple items with scripted taps and back keys, and
 * counts how often their callbacks run. SetUp opens a sample popup and closes it again, so that a
 * test begins without it. Popups are reached in two ways: ShowUI is given the argument directly,
 * while GameNotificationManager takes it into its list and the popup appears by itself.
 */
#include "../ui/screen_test.h"
#include "common/npc_prices.h"
#include "common/tables/inhabitant_rows.h"
#include "hud/ui_item_slot.h"
#include "hud/ui_reward_items_popup.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "shop/ui_not_enough_item_popup.h"
#include "shop/ui_shop.h"

namespace {
class ItemDialogsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIRewardItemsPopup", "");
        Play({"back", "until no UIRewardItemsPopup within 1"});
    }
};

TEST_F(ItemDialogsTest, EveryLackHasOneWayOut) {
    using Type = UINotEnoughItemPopup::Type;
    for (const Type type : {Type::Gold, Type::Heart, Type::Stone}) {
        // Stone has its own button and ends in a toast, so the callback stays uncalled; Gold and
        // Heart open the shop and call it once.
        const bool isStone = type == Type::Stone;
        int left = 0;
        UINotEnoughItemPopup::Open(type, [&] { ++left; });
        Pass(0.5f);
        Play({isStone ? "expect no Btn_Shortcut" : "expect no Btn_Shortcut_CBT",
              isStone ? "tap Btn_Shortcut_CBT" : "tap Btn_Shortcut",
              isStone ? "until ToastMsg ~ \"Moonstones\" within 1" : "until UIShop/Tickets within 5",
              "until no UINotEnoughItemPopup within 1", "wait 6"});
        EXPECT_EQ(left, isStone ? 0 : 1);  // the shop lies elsewhere
        // A shop left open would meet the next round's wait for UIShop/Tickets whether or not the
        // tap worked.
        Screens().Hide<UIShop>();
        Pass(1);
    }
}

TEST_F(ItemDialogsTest, SeveralPresentsAreReportedOnce) {
    int seen = 0;
    for (const char* close : {"back", "tap Btn_Ok"}) {
        seen = 0;
        Screens().ShowUI<UIRewardItemsPopup>({
            .m_titleText = "From the sea",
            .m_items = {{3, 20}, {2, 1'500'000}, {2012001, 1}},
            .m_callback = [&] { ++seen; },
        });
        Pass(0.5f);
        // Amounts are shortened by thousands: 1'500'000 is 1.5 after two steps, and the second
        // step has the unit B.
        Play({"expect UIRewardItemsPopup/TitleText \"From the sea\"", "expect List count 3",
              "expect CountText#2 \"x1.5B\"", close, "until no UIRewardItemsPopup within 1"});
        EXPECT_EQ(seen, 1) << close;
    }
}

TEST_F(ItemDialogsTest, ARewardIsSeenOnce) {
    int seen = 0;
    const auto reward = std::make_shared<RewardItemNotificationArgument>(3, 0, 20);
    reward->m_resultCallback = [&] { ++seen; };
    GameNotificationManager::Instance().AddLast(reward);
    Play({"until UIRewardItemPopup", "wait 0.5", "back", "back", "until no UIRewardItemPopup within 1"});
    EXPECT_EQ(seen, 1) << "the second back key meets a screen that is closing";
}

TEST_F(ItemDialogsTest, LettersThatNobodyNeedsArePaidOut) {
    constexpr int32_t Letter = 45;
    const auto& growth = *TableDataManager::GetData<DSNpc_Replacement>(Letter);
    // GrowthLeft from 0 is the number of letters that growth takes in all; each case starts at all
    // - missing.
    const BigInt all = GrowthLeft(growth, 0);
    ASSERT_FALSE(UserData::UserNpc->Has(growth.NpcID));
    const auto isPaidOut = [&](int letters) {
        return fmt::format("expect ChangeCount \"{}\"", letters * growth.ReplacementItemValue);
    };
    struct Case {
        int missing;  // before, of all that are needed
        const char* count;
        std::string place;
    };
    // Of 5 letters, those beyond what is missing are exchanged: with 2 missing, 2 count and 5 - 2
    // = 3 are paid at ReplacementItemValue each. With 5 missing they just fit and Owned_Max
    // appears; with 6 one is still lacking and nothing is exchanged.
    for (const auto& [missing, count, place] : {Case{6, "x5", "expect no ExchangeBubble"},
                                                {5, "x5", "expect Owned_Max"},
                                                {2, "x2", isPaidOut(3)},
                                                {0, "x0", isPaidOut(5)}}) {
        Screens().ShowUI("UIRewardItemPopup",
                         std::make_shared<RewardItemNotificationArgument>(Letter, all - missing, 5));
        Pass(0.5f);
        Play({fmt::format("expect CountText \"{}\"", count).c_str(), place.c_str(), "back",
              "until no UIRewardItemPopup within 1"});
    }

    UserData::UserNpc->Add(NpcData::Create(growth.NpcID, 5, 3));  // fully grown
    Screens().ShowUI("UIRewardItemPopup", std::make_shared<RewardItemNotificationArgument>(Letter, 0, 5));
    Pass(0.5f);
    // The helper's own growth decides, not the count of 0 passed in, so nothing is left to
    // upgrade.
    Play({"expect Owned_Max", "expect no UpgradeIcon"});
}

TEST_F(ItemDialogsTest, ManyPresentsScroll) {
    // The braces make thirty copies of one entry, not two entries.
    Screens().ShowUI<UIRewardItemsPopup>({.m_items = {30, {3, 20}}});
    Pass(0.5f);
    Play({"expect List count 30", "tap Btn_Ok", "until no UIRewardItemsPopup within 1"});
}
}  // namespace
