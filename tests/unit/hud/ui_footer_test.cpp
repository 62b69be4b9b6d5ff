/*
 * Drives the footer through the panel that offers the next upgrade, its badges, its locked buttons
 * and the guides it starts. The tests change UserData directly and let time pass, and the footer
 * has to follow by itself, by Refresh or by being shown again. With gold for an upgrade it shows
 * FacilitiesUpgrade, without it FacilitiesSimple, so SetGold is how a test sets a change of panels
 * going, and a short wait catches the footer in the middle. Tests that need locked buttons clear
 * CompletedGuideField and then call ShowAnew.
 */
#include "hud/ui_footer.h"

#include "../ui/screen_test.h"
#include "actors/character_manager.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "engine/interface/canvas.h"
#include "engine/interface/rect.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "hud/ui_footer_facilities_upgrade.h"
#include "hud/ui_footer_pressed_button.h"
#include "hud/ui_footer_simple_facilities_upgrade.h"
#include "net/web_request_manager.h"
#include "player/buff_container.h"
#include "player/capability_rebuild.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/user_population.h"
#include "player/whale_status_contanier.h"
#include "shop/shop_offer.h"
#include "tutorial/guide.h"

namespace {
constexpr int32_t Water = 1;

class UIFooterTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIFooter", "");
        Pass(0.6f);
    }
    static UIFooter& Footer() { return *Screens().GetUI<UIFooter>(); }
    // A footer that has yet to learn what is open.
    static void ShowAnew() {
        // FinishHiding ends the hiding at once, so that Clear and ShowUI can follow without a wait
        // and the footer starts from the present UserData.
        Footer().Hide();
        Footer().FinishHiding();
        Screens().Clear<UIFooter>();
        Screens().ShowUI<UIFooter>();
        Pass(0.6f);
    }
    static void Refresh() {
        Screens().Refresh<UIFooter>();
        Pass(0.1f);
    }
    // With the price of its next level.
    void ExpectFishingHole() {
        const std::string price = UserData::UserFacilities->Get(2)->GetNextRequiredValue().ToString();
        Play({"expect FacilitiesUpgrade/FacilitiesText \"Fishing Hole\"",
              ("expect UpgradeCostText \"" + price + "\"").c_str()});
    }
    static void SetGold(const BigInt& count) { UserData::UserInventory->Set(UserData::UserInventory->GoldID(), count); }
};

TEST_F(UIFooterTest, ThePanelsTakeTurns) {
    SetGold(0);
    Pass(0.2f);
    // 0.2 seconds in, the incoming Btn_More is still off while a button outside the panels stays
    // on; 0.4 seconds later the change is over.
    Play({"expect FacilitiesSimple/Btn_More off", "expect Btn_Photo on", "wait 0.4",
          "expect FacilitiesSimple/Btn_More on", "expect FacilitiesSimple", "expect no FacilitiesUpgrade",
          "expect no FacilitiesLevelUp_Noti"});
    EXPECT_FLOAT_EQ(Footer().m_facilitiesSimple->Get<Rect>()->Size().y, 120);
    EXPECT_TRUE(Footer().m_facilitiesSimple->Owner()->Need("Icon").Get<Image>()->ItsSprite());

    SetGold(1'000'000);
    Pass(0.5f);
    Play({"expect no FacilitiesSimple", "expect FacilitiesUpgrade/FacilitiesLevelUpCountText \"2\"", "tap Btn_More",
          "until UIFacilitiesUpgradePopup within 1"});
}

TEST_F(UIFooterTest, TheWhalesBadgeLeadsToWhatItCanLearn) {
    // The gold decides which panel is shown, and the badge has to lead to the skills from both. A
    // Tab_Skill that is off is the tab that is open.
    for (const int gold : {1'000'000, 0}) {
        SetGold(gold);
        UserData::UserInventory->Set(Water, 100);
        Play({"wait 1", "tap WhaleLevelUp_Noti", "until UIFacilitiesUpgradePopup within 1", "expect Tab_Skill off",
              "wait 0.5", "tap UIFacilitiesUpgradePopup/Btn_Close", "until no UIFacilitiesUpgradePopup within 1"});
    }
}

TEST_F(UIFooterTest, InTheTutorialTheWhalesBadgeLeadsToTheFacilitiesLikeAllAroundIt) {
    // This flag alone changes where the same badge leads: Tab_Skill stays on, so another tab is
    // open.
    UserData::CompetedTutorial = false;
    UserData::UserInventory->Set(Water, 100);
    Play({"wait 1", "tap WhaleLevelUp_Noti", "until UIFacilitiesUpgradePopup within 1", "expect Tab_Skill on"});
}

TEST_F(UIFooterTest, NobodyIsLedToASkillOnceTheWhaleHasLearnedOne) {
    UserData::CompletedGuideField = 0;
    (*UserData::UserWhaleStatus->GetAll().begin()).Level = 2;
    Screens().ShowUI("UIHeader");
    Footer().StartResearchGuide();
    // With a skill at level 2 the popup still explains skills, but nothing is highlighted.
    Play({"wait 0.5", "expect no UIHighlight", "expect UITutorialGuidePopup/TitleText \"Skills\""});
}

TEST_F(UIFooterTest, WhatTheWhaleHasLearnedIsToldAtOnceWhoeverLeavesThen) {
    // Clears the bit of this guide alone; the others stay as they are.
    UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::Research);
    UserData::UserInventory->Set(Water, 100);
    Play({"wait 1", "tap WhaleLevelUp_Noti", "until UIFacilitiesUpgradePopup within 1"});
    Screens().GetUI<UIFacilitiesUpgradePopup>()->StartResearchGuide();
    Pass(0.5f);
    (*UserData::UserWhaleStatus->GetAll().begin()).Level = 2;
    // The popup is still open here, so the guide is completed by the learning and not by closing
    // the popup.
    Play({"wait 0.5", "expect UIFacilitiesUpgradePopup"});
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::Research));
}

TEST_F(UIFooterTest, NobodyPaysTwiceWhileThePanelsChange) {
    constexpr int32_t MoonlightMarket = 101004;
    UserData::UserInventory->Set(UserData::UserInventory->StoneID(), 10'000);
    ShopOffer(MoonlightMarket).ShowPreview();
    // The next request's number serves as a count: one purchase raises it by 1.
    const auto sent = [] { return WebRequestManager::Instance().NextMark().number; };
    const int64_t before = sent();
    Play({"wait 0.5", "tap UIShopItemPreviewPopup/Btn_Purchase", "wait 0.3"});
    // The panels change after the purchase was tapped; that mustn't make the button good for a
    // second one.
    SetGold(0);
    Pass(0.6f);
    m_hand.Do("tap UIShopItemPreviewPopup/Btn_Purchase");
    Pass(0.3f);
    EXPECT_EQ(sent(), before + 1);
}

TEST_F(UIFooterTest, ATapCountsWhileThePanelsChange) {
    int answers = 0;
    UIMessagePopup::Ask({.m_titleText = "Stay?", .m_positive = [&] { ++answers; }});
    Pass(0.5f);
    SetGold(0);
    // No Pass comes before the tap, so it falls into the change of panels.
    Play({"tap PositiveBtn", "wait 0.5", "expect FacilitiesSimple"});
    EXPECT_EQ(answers, 1);
}

TEST_F(UIFooterTest, OffersAGradeFirstAndThenWhateverCostsLeast) {
    constexpr int32_t FishingHole = 2, Restaurant = 4;
    FacilitiesData& fishing = *UserData::UserFacilities->Get(FishingHole);
    FacilitiesData& restaurant = *UserData::UserFacilities->Get(Restaurant);
    SetGold(1'000'000);
    Pass(0.6f);
    ExpectFishingHole();
    restaurant.LevelUp(10);
    // Drops the offer chosen earlier, so the footer looks again and finds the restaurant's grade.
    UIFooter::ForgetUpgrade();
    Pass(0.3f);
    Play({"expect FacilitiesUpgrade/FacilitiesText \"Restaurant\"", "expect no LevelUp", "tap GradeUp", "wait 0.6",
          "expect FacilitiesUpgrade/FacilitiesText \"Fishing Hole\""});
    EXPECT_EQ(restaurant.Grade, 2);
    // The grade took no gold, and with it done the fishing hole's level is the offer again.
    EXPECT_EQ(UserData::UserInventory->Gold(), 1'000'000);
    // Held, it goes on up to the next grade, wherever that is.
    Play({"hold LevelUp 4", "expect GradeUp"});
    // Holding stops at level 10 of grade 1, where GradeUp takes the place of LevelUp.
    EXPECT_EQ(fishing.Level, 10);
    EXPECT_EQ(fishing.Grade, 1);
}

// As the list does.
TEST_F(UIFooterTest, SaysWhatALevelBringsNow) {
    constexpr int32_t Stardust = 4, FishingHole = 2;
    // Works out the gain anew on each call, checks that the footer shows it and returns it, so
    // that two calls can be compared.
    const auto isShown = [&] {
        const FacilitiesData& fishing = *UserData::UserFacilities->Get(FishingHole);
        const std::string gain =
            fishing.NextGainText(fishing.Data->LevelCapabilityID, fishing.Data->LevelCapabilityValue);
        Play({("expect FacilitiesUpgrade/NextManufacturingAbilityText \"" + gain + "\"").c_str()});
        return gain;
    };
    SetGold(1'000'000);
    Pass(0.6f);
    const std::string before = isShown();
    UserData::UserBuff->Add(Stardust);
    UserData::BuildCapability();
    Pass(0.3f);
    // Were the gain unchanged by the buff, isShown would pass with an old text too.
    EXPECT_NE(isShown(), before);
}

TEST_F(UIFooterTest, HiddenWhileThePanelsChangeItComesBackWhole) {
    SetGold(0);
    Pass(0.15f);
    Footer().Hide();
    Pass(0.5f);
    // A change cut off in the middle must not leave the screen locked.
    EXPECT_FALSE(Screens().IsScreenLock());
    SetGold(1'000'000);
    Screens().ShowUI<UIFooter>();
    Pass(0.6f);
    Play({"expect FacilitiesUpgrade", "expect no FacilitiesSimple"});
}

// What had never been shown until then finds nothing to fill while the footer is away.
TEST_F(UIFooterTest, HiddenBeforeItsFirstOfferItComesBackWithIt) {
    const Log::Capture log;
    SetGold(0);
    // Without gold the new footer starts on the simple panel, so its upgrade panel has had no
    // offer yet.
    ShowAnew();
    SetGold(1'000'000);
    Pass(0.15f);
    Footer().Hide();
    Footer().FinishHiding();
    Pass(0.5f);
    Screens().ShowUI<UIFooter>();
    Pass(0.6f);
    ExpectFishingHole();
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
}

TEST_F(UIFooterTest, AtRestItCostsNoLayout) {
    // Lets what SetUp started come to rest, or its layouts would be counted.
    Pass(1);
    Interface::Refresh();
    const uint64_t layouts = CanvasKeeper::LayoutCount();
    for (int i = 0; i < 10; ++i) {
        Pass(0.1f);
        Interface::Refresh();
    }
    EXPECT_EQ(CanvasKeeper::LayoutCount(), layouts);
    // Shows that the count does rise when the panels change, so the equality above means
    // something.
    SetGold(0);
    Pass(0.5f);
    Interface::Refresh();
    EXPECT_GT(CanvasKeeper::LayoutCount(), layouts);
}

TEST_F(UIFooterTest, AClosedButtonSaysWhatOpensIt) {
    UserData::CompletedGuideField = 0;
    ShowAnew();
    Play({"expect Btn_Population off", "expect Btn_Landscape off", "expect no Population_Noti",
          "tap Btn_Landscape/Lock", "until ToastMsg ~ \"the whale reaches level 2\" within 1", "tap Btn_Aquarium/Lock",
          "until ToastMsg \"The fishbowl opens soon after the altar is built.\" within 5"});
    // The level is reached but the guide hasn't opened the button yet, so the lock has another
    // answer.
    UserData::Level = 2;
    Play({"tap Btn_Landscape/Lock", "until ToastMsg ~ \"One moment\" within 5"});
    Footer().UnlockContent(GuideField::AquaPet);
    Play({"expect Btn_Aquarium off", "until Btn_Aquarium on within 1", "expect no Btn_Aquarium/Lock",
          "expect Btn_Population off"});
    // The old toast has to be gone, as the next step expects none.
    Play({"until no UIBasicNotification within 10"});
    Footer().UnlockContent(GuideField::WhaleLevelUp);
    // A tap on a lock that is just opening says nothing.
    Play({"tap Btn_Landscape/Lock", "wait 0.5", "expect no UIBasicNotification", "until Btn_Landscape on within 1"});
}

// The guide that opens it waits for a moment when the player has time.
TEST_F(UIFooterTest, OnceThereIsAHatcheryItSaysWhatFriendsWaitFor) {
    constexpr int32_t Hatchery = 3;
    const int32_t currency = CharacterManager::Instance().CharacterUnlockItemID;
    UserData::CompletedGuideField = 0;
    UserData::UserFacilities->Remove(Hatchery);
    ShowAnew();
    Play({"tap Btn_Population/Lock", "until ToastMsg \"Friends move in soon after the hatchery is built.\" within 1"});
    UserData::UserFacilities->Add(Hatchery, 1, 1, 1, Now());
    const BigInt price = UserData::GetCharacterCreateCost();
    // One heart short, the lock still names the price. With the full price it speaks of a knock,
    // and once a child is there, of a moment.
    UserData::UserInventory->Set(currency, price - 1);
    Play({"wait 0.5", "tap Btn_Population/Lock",
          ("until ToastMsg ~ \"For " + GameUtil::BigInteger::GetUnit(price) + " hearts\" within 5").c_str()});
    UserData::UserInventory->Set(currency, price);
    Play({"wait 0.5", "tap Btn_Population/Lock",
          "until ToastMsg \"Somebody will knock at the hatchery soon.\" within 5"});
    UserData::UserChildren->Add(
        ServerParameter::Child{.uid = "first", .characterID = 1001, .remainTime = Now().AddSeconds(3600).ToText()});
    Play({"wait 0.5", "tap Btn_Population/Lock", "until ToastMsg ~ \"One moment\" within 5"});
}

TEST_F(UIFooterTest, CountsTheInhabitantsThatOneCouldPay) {
    const int32_t currency = CharacterManager::Instance().CharacterUnlockItemID;
    const BigInt price = UserData::GetCharacterCreateCost();
    const auto have = [&](const BigInt& count) {
        UserData::UserInventory->Set(currency, count);
        Refresh();
    };
    have(price - 1);
    Play({"expect no Population_Noti"});
    have(price);
    Play({"expect PopulationCountText \"1\""});
    // GetCharacterCreateCost(PopulationCount() + 3) is what the fourth one takes, so one heart
    // less still counts 3.
    const BigInt fourth = UserData::GetCharacterCreateCost(UserData::PopulationCount() + 3);
    have(fourth - 1);
    Play({"expect PopulationCountText \"3\""});
    have(fourth);
    Play({"expect PopulationCountText \"4\""});

    // There is room, but nobody is missing any more.
    constexpr int32_t Bun = 1003;
    UserData::UserPopulation->m_unlockStack = 100;
    auto& coming = UserData::UserPopulation->m_onTheirWay;
    // Each kind gets its full MaxCount on the way, so nobody is left to come even with a bed free
    // and the price in hand.
    for (const DSCharacter& kind : TableDataManager::TableOf<DSCharacter>())
        coming.insert(coming.end(), static_cast<size_t>(kind.MaxCount), {.m_characterID = kind.Key()});
    ASSERT_TRUE(UserData::HasFreeBed());
    have(UserData::GetCharacterCreateCost());
    Play({"expect no Population_Noti"});
    // One kind with places left is enough to bring the badge back.
    std::erase_if(coming, [](const auto& each) { return each.m_characterID == Bun; });
    have(UserData::GetCharacterCreateCost());
    Play({"expect Population_Noti"});
}

TEST_F(UIFooterTest, ANewSoundCallsToTheAquarium) {
    // Which sound it is doesn't matter; the last one in the table is taken.
    int32_t sound = 0;
    for (const DSItem& item : TableDataManager::TableOf<DSItem>())
        if (item.Type == "sound") sound = item.Key();
    Play({"expect no Aquarium_Noti"});
    UserData::UserInventory->Increase(sound, 1, true);
    Pass(0.1f);
    Play({"expect Aquarium_Noti"});
}

TEST_F(UIFooterTest, AFingerRestsOnAButtonAfterAQuarterOfASecond) {
    auto& button = *Footer().GetButton("Btn_Photo")->Owner()->Add<UIFooterPressedButton>();
    button.OnPointerDown({});
    Pass(0.2f);
    EXPECT_FALSE(button.m_buttonPressed);
    // Lifted after 0.2 seconds. Together with the next 0.2 that is past the quarter second, so a
    // press that still counted would show.
    button.OnPointerUp({});
    Pass(0.2f);
    EXPECT_FALSE(button.m_buttonPressed);
    button.OnPointerDown({});
    Pass(0.3f);
    EXPECT_TRUE(button.m_buttonPressed);
    // No OnPointerUp comes here, yet the press has to end.
    button.Owner()->SetActive(false);
    EXPECT_FALSE(button.m_buttonPressed);
}

TEST_F(UIFooterTest, LeadsNobodyToTheFirstGrowthOfAWhaleThatHasGrown) {
    UserData::CompletedGuideField = AllGuides & ~static_cast<int32_t>(GuideField::WhaleLevelUp);
    EnterIsland();
    Screens().ShowUI<UIFooter>();
    Guide::LeaveAlone();
    Footer().StartWhaleLevelUpGuide();
    UserData::CompletedGuideField = AllGuides;  // the player was faster
    UserData::Level = 2;
    // Each status is raised to its limit for level 2, so the whale can grow again and that can't
    // be why the guide stays silent.
    for (const DSWhale_Level_Setting& limit : RowsOf<DSWhale_Level_Setting>(UserData::Level))
        UserData::UserWhaleStatus->Get(limit.whaleStatusID)->Level = limit.MaxLevel;
    UserData::UserInventory->Set(UserData::UserInventory->HeartID(), 1'000'000);
    ASSERT_TRUE(UserData::UserWhaleStatus->AbleWhaleLevelUp());
    Play({"wait 35", "expect no UITutorialDialogue"});
}

TEST_F(UIFooterTest, LeadsToDressingTheWhaleUntilThePlayerHasFoundThatAlone) {
    UserData::CompletedGuideField = AllGuides & ~static_cast<int32_t>(GuideField::NickName);
    UserData::NickName = "Momo";
    EnterIsland();
    Screens().ShowUI<UIFooter>();
    Guide::LeaveAlone();
    Footer().StartWhaleDecoGuide();
    Footer().StartNickNameGuide();
    EXPECT_FALSE(UserData::HasCompletedGuide(GuideField::NickName)) << "it would be lost to whoever leaves now";
    // The player opens the decorating screen unled, which is what completes the guide.
    Play({"wait 1", "tap Btn_Decorating", "until UIWhaleDecorating within 3"});
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::NickName));
    // 35 seconds back at the footer give the guides started above time to speak up, if they were
    // still waiting.
    Play({"wait 2.5", "back", "until UIFooter within 3", "wait 35", "expect no UITutorialDialogue"});
}
}  // namespace
