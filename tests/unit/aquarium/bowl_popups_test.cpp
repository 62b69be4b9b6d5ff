/*
 * Checks the bowl's popups and the reward widget against a single record: the tests write level,
 * pets and decorations straight into m_bowl and read the screens with Play. Open hands that record
 * to a popup. The second fixture adds the widget, which notices new tiers as time passes and
 * queues messages, and pauses the notification manager so that Told can read them from the queue.
 */
#include "../ui/screen_test.h"
#include "aquarium/ui_aquarium_expansion_popup.h"
#include "aquarium/ui_aquarium_popup.h"
#include "aquarium/ui_aquarium_reset_popup.h"
#include "engine/text_template.h"
#include "player/item_container.h"

namespace {
constexpr int32_t Stone = 3, Goldfish = 5021001, Pufferfish = 5021002, Coral = 5031001;

// The player's bowl, at its first level: with room for three pets and three decorations.
class BowlPopupsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIAquariumRewardPopup", "");
        Screens().Hide("UIAquariumRewardPopup");
        Pass(1);
        // Borrowed from UserData::UserAquarium, so a change made through it is a change to the
        // player's own bowl.
        m_bowl = &*UserData::UserAquarium->GetAll().begin();
    }
    // Works for a popup whose UIArgument has an m_fishbowl. The second that passes lets it open
    // before a test reads or taps it.
    template<class Popup> void Open() {
        typename Popup::UIArgument argument;
        argument.m_fishbowl = m_bowl;
        Screens().ShowUI<Popup>(argument);
        Pass(1);
    }
    void Place(int32_t decorations) {
        // Replaces what was there, so Place(0) empties the bowl. The index serves as guid and is
        // unique only within one call.
        m_bowl->m_deco.m_datas.clear();
        for (int32_t i = 0; i < decorations; ++i) {
            const auto prop = std::make_shared<PropBase>();
            prop->m_guid = std::to_string(i);
            m_bowl->m_deco.m_datas.Add(Coral, prop);
        }
    }

    AquariumData* m_bowl = nullptr;
};

TEST_F(BowlPopupsTest, SellMoreRoomToWhoCanPay) {
    // The step from level 2 costs 10 stones, so 9 and 10 are the two sides of the limit. Level 1
    // is free even to who has none, and at level 8 no amount buys more.
    struct {
        int32_t level, stones;
        std::vector<const char*> expected;
    } const cases[]{
        {2,
         9,
         {"expect RequiredItemValue \"10\"", "expect Btn_Increase off", "expect Btn_NotEnough", "expect no Btn_Ok",
          "expect no LargestText"}},
        {2,
         10,
         {"expect Btn_Increase on", "expect no Btn_NotEnough", "expect OriginAquaPetCountText \"5\"",
          "expect ExpansionAquaPetCountText \"6\"", "expect ExpansionDecoCountText \"6\""}},
        {2, 0, {"expect Btn_Increase off"}},
        {1, 0, {"expect RequiredItemValueFree \"Free\"", "expect Btn_Increase on", "expect no Btn_NotEnough"}},
        {8,
         999,
         {"expect Btn_Ok on", "expect no Btn_Increase", "expect OriginDecoCountText \"12\"",
          "expect no ExpansionDecoCountText", "expect no DecoExpansionIcon", "expect LargestText"}},
    };
    for (const auto& [level, stones, expected] : cases) {
        SCOPED_TRACE(fmt::format("level {}, {} stones", level, stones));
        m_bowl->Level = level;
        UserData::UserInventory->Set(Stone, stones);
        Open<UIAquariumExpansionPopup>();
        for (const char* line : expected) Play({line});
        Screens().Hide<UIAquariumExpansionPopup>();
        Pass(1);
    }
}

TEST_F(BowlPopupsTest, LeadToStonesWhenThereAreTooFew) {
    m_bowl->Level = 2;
    UserData::UserInventory->Set(Stone, 0);
    Open<UIAquariumPopup>();
    Play({"tap UIAquariumPopup/Btn_NotEnough", "until UINotEnoughItemPopup", "tap Btn_Shortcut_CBT",
          "until no UINotEnoughItemPopup", "expect UIAquariumPopup"});
    // Being short of stones must not send anything to the server.
    EXPECT_TRUE(m_http.requests.empty());
}

TEST_F(BowlPopupsTest, ShowWhatIsInTheBowlAndAskBeforeTheyEmptyIt) {
    // One goldfish and two pufferfish are three pets of two kinds, hence 3/3 in the count but 2
    // entries in PetList. With the decorations that makes 5, which must survive the back key.
    Place(2);
    m_bowl->m_pet.m_datas.Set(Goldfish, 1);
    m_bowl->m_pet.m_datas.Set(Pufferfish, 2);
    Open<UIAquariumPopup>();
    Play({"expect AquaPropCount \"2/3\"", "expect AquaPetCount \"3/3\"", "expect PetList count 2",
          "expect no NoPetsText", "tap UIAquariumPopup/Btn_Reset", "until UIAquariumResetPopup",
          "expect DecoCountText \"2/3\"", "expect AquaPetCountText \"3/3\"", "back", "until no UIAquariumResetPopup"});
    EXPECT_EQ(m_bowl->GetActivePetCount() + m_bowl->GetActiveDecoCount(), 5) << "the player thought better of it";

    Play({"tap UIAquariumPopup/Btn_Reset", "until UIAquariumResetPopup", "wait 0.5",
          "tap UIAquariumResetPopup/Btn_Reset", "until DecoCountText \"0/3\"",
          "expect UIAquariumResetPopup/Btn_Reset off", "back", "until no UIAquariumResetPopup",
          "expect AquaPropCount \"0/3\"", "expect PetList count 0", "expect NoPetsText", "expect NoDecosText",
          "expect UIAquariumPopup/Btn_Reset off", "back", "until no UIAquariumPopup"});
    EXPECT_EQ(m_bowl->GetActivePetCount() + m_bowl->GetActiveDecoCount(), 0);
}

// The tiers of both kinds begin at 1, 3, 6 and 10.
class AquariumRewardsTest : public BowlPopupsTest {
protected:
    void SetUp() override {
        BowlPopupsTest::SetUp();
        // Keeps messages in the queue, where FindAll can read them, instead of on the screen.
        GameNotificationManager::Instance().Pause(1000);
        m_widget = Template::Parse("Rewards aquariumRewards", "Test")
                       ->Build(Screens().GetCanvasTransform(UIManager::eCanvasType::Main));
    }
    // What has been told since, a line each.
    std::string Told(int32_t pets, int32_t decorations) {
        // Sets both totals afresh instead of adding to them. The short pass lets the widget
        // compare the tiers with those it knew before.
        m_bowl->m_pet.m_datas.clear();
        if (pets > 0) m_bowl->m_pet.m_datas.Set(Goldfish, pets);
        Place(decorations);
        Pass(0.1f);
        return Told();
    }
    static std::string Told() {
        std::string all;
        // Drops the first line of the message. Without a line break find gives npos, and npos + 1
        // is 0, so the whole text stays.
        for (const auto& message : GameNotificationManager::Instance().FindAll(NotificationType::Dimmed))
            all += message->m_toastMsg.substr(message->m_toastMsg.find('\n') + 1) + "\n";
        return all;
    }

    SceneObject* m_widget = nullptr;
};

TEST_F(AquariumRewardsTest, TellOfEachNewTier) {
    const auto more = [](const char* gain, int value) {
        return fmt::format("{} <color=#287446>{}%</color>\n", gain, value);
    };
    const auto less = [](const char* gain, int value) {
        return fmt::format("{} <color=#bd3a2c>{}%</color>\n", gain, value);
    };
    EXPECT_EQ(Told(3, 0), more("Gold", 115));
    EXPECT_EQ(Told(5, 0), "") << "the same tier";
    // Going from 5 to 10 pets jumps over the tier at 6, and gold still gets one message, with the
    // final value.
    EXPECT_EQ(Told(10, 1), more("Gold", 150) + more("Hearts", 105));
    EXPECT_EQ(Told(12, 1), "");
    EXPECT_EQ(Told(2, 0), less("Gold", 105) + less("Hearts", 100));
}

TEST_F(AquariumRewardsTest, WaitUntilThePlayerHasClosedThePopups) {
    EXPECT_NE(Told(6, 0), "");
    Open<UIAquariumResetPopup>();
    EXPECT_EQ(Told(0, 0), "");
    Screens().Hide<UIAquariumResetPopup>();
    Pass(1);
    EXPECT_EQ(Told(), "Gold <color=#bd3a2c>100%</color>\n");

    m_widget->SetActive(false);
    // What changes while the widget is off is not made up for when it comes back.
    EXPECT_EQ(Told(6, 6), "");
    m_widget->SetActive(true);
    Pass(0.1f);
    EXPECT_EQ(Told(), "") << "of what it hasn't seen";
}

TEST_F(AquariumRewardsTest, NeverDimAPopupThatHasOpenedMeanwhile) {
    // The message is queued first and the popup opens after it. Once resumed, the manager has to
    // hold the message until the popup is gone.
    m_bowl->m_pet.m_datas.Set(Goldfish, 3);
    Pass(0.1f);
    Open<UIAquariumResetPopup>();
    GameNotificationManager::Instance().Resume();
    Pass(2);
    EXPECT_FALSE(Screens().IsShowUI("UIDimmedNotification"));
    Screens().Hide<UIAquariumResetPopup>();
    Pass(1);
    EXPECT_TRUE(Screens().IsShowUI("UIDimmedNotification"));
}

TEST_F(AquariumRewardsTest, ShowHowManyAreMissingForMore) {
    // Four pets are in the tier from 3, so the next begins at 6; without decorations it begins at
    // 1.
    Told(4, 0);
    m_widget->SetActive(false);
    Screens().ShowUI("UIAquariumRewardPopup");
    Pass(1);
    Play({"expect IncreaseGoldValue \"115%\"", "expect NextConditionalGoldValue \"More at 6\"",
          "expect IncreaseHeartValue \"100%\"", "expect NextConditionalHeartValue \"More at 1\"", "tap Btn_Back",
          "until no UIAquariumRewardPopup"});
    // Ten pets reach the last tier, so there is neither a next value nor progress to show.
    Told(10, 3);
    Screens().ShowUI("UIAquariumRewardPopup");
    Pass(1);
    Play({"expect IncreaseGoldValue \"150%\"", "expect no NextConditionalGoldValue", "expect no GoldProgress"});
}
}  // namespace
