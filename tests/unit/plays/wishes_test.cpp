/*
 * Checks what the curious player would like to tap next, and in which order. Each test brings the
 * game into a state through UserData and opened screens, lets some time pass so that the screens
 * catch up, and then reads the wishes, the complaint or the single request. Most tables are the
 * game's own, so item and facility numbers are taken from GameSetting. The order of the wishes is
 * tested by comparing the places of two names in one list.
 */
#include "plays/wishes.h"

#include "../ui/screen_test.h"
#include "common/account/new_account.h"
#include "common/tables/game_setting.h"
#include "common/tables/whale_rows.h"
#include "engine/interface/interface.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "facilities/facilities_manufacturing_ui.h"
#include "facilities/ui_create_facilities.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"

namespace {
// Wishes without a target are left out of Names, so a place in its list is not always the place
// among all wishes.
class WishesTest : public ScreenTest {
protected:
    // What they would tap, in this order.
    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (const CuriousPlayer::Wish& each : WishesOfPlayer())
            if (each.target) names.push_back(each.target->Name());
        return names;
    }
};

TEST_F(WishesTest, AnEmptyListHasToSayWhy) {
    EnterIsland();
    // The inventory is emptied before the screen opens, so that it opens with no dish and shows
    // its EmptyText.
    UserData::UserInventory->Clear();
    OpenSample("UIWhaleFeedingFood", "");
    Pass(1);
    Play({"expect UIWhaleFeedingFood/EmptyText"});
    EXPECT_EQ(ComplaintOfPlayer(), "");
    EXPECT_THAT(Names(), testing::Not(testing::Contains("Dishes"))) << "nothing comes below";
    // With the text hidden, the same empty list has nothing to explain it, and the complaint has
    // to name the list by its path.
    Screens().GetUI("UIWhaleFeedingFood")->Owner()->Need("EmptyText").SetActive(false);
    Pass(0.1f);
    EXPECT_THAT(ComplaintOfPlayer(), testing::HasSubstr("UIWhaleFeedingFood/Sheet/Panel/Dishes"));
}

// Whatever the game has to say waits below it.
TEST_F(WishesTest, AFilmThatIsOverIsClosedFirst) {
    CreateFrom("Common/IslandFilm");
    OpenSample("UISystemMessagePopup", "");
    Pass(0.5f);
    // While the film still runs there is nothing to tap, not even in the popup that is open as
    // well. Seven seconds later its close button is the one and only wish.
    EXPECT_TRUE(WishesOfPlayer().empty());
    Pass(7);
    const std::vector<CuriousPlayer::Wish> wishes = WishesOfPlayer();
    ASSERT_EQ(wishes.size(), 1u);
    EXPECT_EQ(wishes.front().target->Name(), "Btn_CloseFilm");
}

// The number stands beside an icon and an empty word.
TEST_F(WishesTest, TheHighestRedNumberComesFirst) {
    EnterIsland();
    OpenSample("UIFooter", "");
    // So much water lets the whale rise a level, which is what puts the number on
    // WhaleLevelUp_Noti.
    UserData::UserInventory->Set(GameSetting::Int("LifeGivingWaterGainItemID"), 1000);
    Pass(1);
    Play({"expect WhaleLevelUp_Noti"});
    const std::vector<std::string> names = Names();
    // A name that is missing is found at the end of the list, which is less than nothing, so this
    // fails if the number is not wished for at all.
    EXPECT_LT(std::ranges::find(names, "WhaleLevelUp_Noti"), std::ranges::find(names, "Btn_Shop"));
}

TEST_F(WishesTest, TheNextTabComesBeforeWhatLiesElsewhere) {
    EnterIsland();
    OpenSample("UIFooter", "");
    UserData::UserInventory->Set(GameSetting::Int("LifeGivingWaterGainItemID"), 1000);
    OpenSample("UIFacilitiesUpgradePopup", "");
    Pass(1);
    const std::vector<std::string> names = Names();
    const auto elsewhere = std::ranges::find(names, "Btn_Shop");
    // Without this line a missing Btn_Shop would count as the end, and the comparison below would
    // pass without having compared anything.
    EXPECT_NE(elsewhere, names.end());
    EXPECT_LT(std::ranges::find(names, "Tab_Skill"), elsewhere);
}

TEST_F(WishesTest, ANewHouseComesBeforeLevelsOfTheOthers) {
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    UserData::UserInventory->Set(UserData::UserInventory->GoldID(), 1'000'000);
    // The hatchery can be built once the fishing hole has reached this level; gold alone is not
    // enough.
    UserData::UserFacilities->Get(GameSetting::Int("TutorialFishingHoleID"))->Level = 10;
    EnterIsland();
    OpenSample("UIFooter", "");
    Scenes::Find("HatcheryMark")->Get<FacilitiesManufacturingUI>()->OnUpdate(0);
    Pass(1);
    const std::vector<std::string> names = Names();
    const auto button = std::ranges::find(names, "LevelUp");
    EXPECT_NE(button, names.end());
    EXPECT_LT(std::ranges::find(names, "Locked"), button);
}

// Or else they would ask for it until it stands.
TEST_F(WishesTest, WhoeverCantBuildYetLeavesTheSite) {
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    UserData::UserInventory->Set(UserData::UserInventory->GoldID(), 1'000'000);
    EnterIsland();
    // Tells whether the one thing asked of the player is this button of the building window. The
    // places are compared, not the names, since other windows may have a button of the same name.
    // No request at all counts as a no.
    const auto asked = [](const char* button) {
        UICreateFacilities::OpenIfMissing("Hatchery");
        Pass(1);
        const auto request = RequestToPlayer();
        return request && request->place == Interface::PlaceOf(*Ref(Scenes::Find("UICreateFacilities"))->Find(button));
    };
    EXPECT_TRUE(asked("Btn_Close"));
    // OpenIfMissing leaves an open window as it is, so the window has to go before the higher
    // level can be tried with a new one.
    Screens().Hide<UICreateFacilities>();
    Pass(1);
    UserData::UserFacilities->Get(GameSetting::Int("TutorialFishingHoleID"))->Level = 10;
    EXPECT_TRUE(asked("Create"));
}

TEST_F(WishesTest, FoodstuffIsSoldByWhoeverHasBeenAskedTo) {
    EnterIsland();
    OpenSample("UIWhaleFoodStuff", "");
    Pass(1);
    UserData::UserQuest->Clear();
    EXPECT_THAT(Names(), testing::Not(testing::Contains("Btn_Trade")));
    // Every quest of the table is added, so the test needn't know which of them opens the trade.
    // Names is asked again without any time passing, so the wish follows the quests as they stand
    // at that moment.
    for (const DSWhale_Questlist& each : TableDataManager::TableOf<DSWhale_Questlist>())
        UserData::UserQuest->Add(QuestData::Create(each.Key(), 0, false));
    EXPECT_THAT(Names(), testing::Contains("Btn_Trade"));
}
}  // namespace
