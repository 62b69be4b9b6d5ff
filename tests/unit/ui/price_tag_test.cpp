/*
 * Checks that buttons with a price follow what the player owns while their screen is open, and
 * that prices and holdings are written in full where digits matter. Have puts a count straight
 * into the inventory and lets some frames pass, so that an open screen can react. IsGolden then
 * reads the state of one button, and lines of a play check texts and buttons by name. The tests
 * work on the player's shared data, so each sets the counts it relies on before it opens or reads
 * a screen.
 */
#include "../prices.h"
#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "economy/facilities_logic.h"
#include "engine/interface/button.h"
#include "engine/play/object_search.h"
#include "engine/scene_object.h"
#include "facilities/ui_create_facilities.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "screen_test.h"
#include "shop/ui_shop_item_preview_popup.h"
#include "ui/ui_text_editor_popup.h"

namespace {
constexpr int32_t Water = 1, Gold = 2, Stone = 3, Heart = 4, Shell = 5, Reel = 6, Bottle = 31, Key = 33;

// Prices on screens that stay open while the player earns and spends.
class PriceTagTest : public ScreenTest {
protected:
    static void Have(int32_t item, int32_t count) {
        UserData::UserInventory->Set(item, count);
        Pass(0.1f);
    }
    // A button that is missing or hidden fails the test and counts as not golden, so a wrong name
    // can't pass as a price that is too high.
    static bool IsGolden(const std::string& screen, const char* name) {
        const auto found = FindForPlay(screen + "/" + name);
        const auto* button = found.empty() || !Interface::IsShown(*found[0]) ? nullptr : found[0]->Get<Button>();
        EXPECT_TRUE(button);
        return button && button->IsInteractable() && !button->Waits();
    }
};

TEST_F(PriceTagTest, FollowsThePurseOnEveryScreen) {
    EnterIsland();
    UserData::UserFacilities->Get(2)->LevelUp(5);
    const struct {
        const char *screen, *button;
        int32_t item;
        // What to do once the screen is open; the default does nothing, and one row has to change
        // to another tab before its button shows.
        const char* way = "wait 0";
    } cases[]{
        {"UIFacilitiesUpgradePopup", "Btn_FacilitiesLevelUp", Gold},
        {"UIFacilitiesUpgradePopup", "Btn_WorkerLevelUp", Heart},
        {"UIFacilitiesUpgradePopup", "Btn_FacilitiesCreate", Gold},
        {"UIFacilitiesUpgradePopup", "Btn_Upgrade", Water, "tap Tab_Skill"},
        {"UICreateFacilities", "Create", Gold},
        {"UITextEditorPopup", "PositiveBtn", Stone},
        {"UIWhalePreviewPopup", "Btn_Lock", Stone},
        {"UIRotationShop", "Btn_Rotation", Stone},
        {"UIRotationShop", "Btn_Purchase", Shell},
        {"UIShopItemPreviewPopup", "Btn_Purchase", Stone},
        {"UIAdvertisementShop", "Package", Reel},
        {"UISurpriseShop", "Btn_Purchase", Stone},
        {"UISurpriseRandomBox", "Btn_Get", Key},
        {"UILooting", "Btn_Action", Bottle},
        {"UIAttendanceFirstUser", "Day4/Btn_DayPass", Stone},
    };
    for (const auto& [screen, button, item, way] : cases) {
        SCOPED_TRACE(fmt::format("{} of {}", button, screen));
        // The count is 0 before the screen opens, so the button can turn golden later only by
        // following the change and not by being built with it.
        Have(item, 0);
        OpenSample(screen, "");
        Pass(0.5f);
        Play({way, "wait 0.3"});
        EXPECT_FALSE(IsGolden(screen, button));
        Have(item, 1'000'000);
        EXPECT_TRUE(IsGolden(screen, button)) << "earned meanwhile";
        Have(item, 0);
        EXPECT_FALSE(IsGolden(screen, button)) << "spent meanwhile";
        Screens().Hide(screen);
        Pass(0.5f);
    }
}

// A bonus may end, or a level come from elsewhere, while the list is open.
TEST_F(PriceTagTest, TheListOfUpgradesFollowsItsPrices) {
    OpenSample("UIFacilitiesUpgradePopup", "");
    FacilitiesData& fishing = *UserData::UserFacilities->Get(2);
    const auto isShown = [&] {
        // The line is put together anew at each call, so after the level has changed it asks for
        // the new price and not for the one from the start.
        return fmt::format("expect FacilitiesUpgradeCostText \"{}\"", fishing.GetNextRequiredValue().ToString());
    };
    Have(Gold, 86);
    Play({isShown().c_str(), "expect Btn_FacilitiesLevelUp on"});
    // The level rises behind the screen's back while the gold stays at 86, which paid for the step
    // before but not for the next one.
    fishing.LevelUp(4);
    Play({"wait 0.1", isShown().c_str(), "expect Btn_FacilitiesLevelUp off", "expect Btn_NotEnoughGold"});
}

// What is left of the gold says nothing of a house that was paid.
TEST_F(PriceTagTest, WhatIsBeingBuiltIsntTooDear) {
    OpenSample("UIHeader", "");
    UserData::UserFacilities->Get(2)->LevelUp(5);
    constexpr int32_t Hatchery = 3;
    const BigInt price = FacilitiesLogic::GetCreateCost(*TableDataManager::GetData<DSFacilities>(Hatchery));
    // Exactly the price is held, so once it is paid, too little is left for the same price again.
    // A button that still compared the two would say that gold is lacking.
    UserData::UserInventory->Set(Gold, price);
    Play({"open UICreateFacilities", "wait 0.5", "tap Create", "wait 0.3"});
    EXPECT_LT(UserData::UserInventory->Gold(), price) << "it is paid";
    Play({"expect UICreateFacilities", "expect no Btn_NotEnough"});
}

TEST_F(PriceTagTest, TellsInFullHowManyStonesThereAre) {
    OpenSample("UIHeader", "");
    Have(Stone, 3000);
    constexpr int32_t Bench = 3211004;
    Play({"open UIWhalePreviewPopup", "wait 0.5", fmt::format("expect SalePriceText \"{}\"", PriceOf(Bench)).c_str(),
          "expect HeldText \"Yours: 3,000\""});
    Have(Stone, 2950);
    Play({"expect HeldText \"Yours: 2,950\""});
    Have(Stone, 1'234'567);  // which small buttons have no room for
    Play({"expect HeldText \"Yours: 1.2B\""});
}

// "1.2A" would hide what is paid beyond 1,200.
TEST_F(PriceTagTest, TellsInFullHowManyStonesAreAsked) {
    constexpr int32_t ChestOfGold = 300002;
    OpenSample("UIHeader", "");
    // The popup is given just the id of the product, so the price is changed in the table's row
    // itself, and before the popup opens.
    const_cast<DSProducts*>(TableDataManager::GetData<DSProducts>(ChestOfGold))->PaymentValue = "1290";
    Screens().ShowUI<UIShopItemPreviewPopup>({.m_productID = ChestOfGold});
    Play({"wait 0.5", "expect UIShopItemPreviewPopup/PriceText \"1,290\""});
    // This popup gets its item and amount with the argument, so no table has to be changed for it.
    Screens().ShowUI<UITextEditorPopup>({.m_modifyRequiredItemID = Stone, .m_modifyRequiredValue = 1290});
    Play({"wait 0.5", "expect ModifyRequiredValue \"1,290\""});
}
}  // namespace
