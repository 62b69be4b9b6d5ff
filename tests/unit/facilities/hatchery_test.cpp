#include "facilities/hatchery.h"

#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"
#include "actors/character_logic.h"
#include "bubbles/floating_ui.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "data/signed_in.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/user_population.h"
#include "residents_ui/ui_population_manager.h"
#include "scenes/main_controller.h"

namespace {
constexpr int32_t HatcheryID = 3, Hearts = 4, Crumbs = 41;

// A hatchery on the island of somebody who has the price of one child.
class HatcheryTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::UserFacilities->Add(HatcheryID, 1, 1, 1, Now());
        UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost());
        UserData::UserInventory->Set(Crumbs, 0);  // or the chick could grow
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
        MainController::Instance()->SetSurroundings(true);
        m_hatchery = MainController::Instance()->GetFacilities<Hatchery>();
    }
    void Begin() {
        m_hatchery->Init(MainController::Instance()->WorldSpaceCanvas());
        m_hatchery->OnMainSceneStart();
    }
    Hatchery* m_hatchery = nullptr;
};

TEST_F(HatcheryTest, ItsBubbleShowsWhileSomebodyCouldCome) {
    Begin();
    const auto isShown = [this] {
        m_hatchery->OnUpdate(0);
        return m_hatchery->m_floatingUI->Owner()->IsActive();
    };
    EXPECT_TRUE(isShown());
    UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost() - 1);
    EXPECT_FALSE(isShown());
    UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost() * 1000);
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(isShown());
        UserData::UserChildren->Add({std::to_string(i), "", 1001, "2026-05-01T10:10:00Z"});
    }
    EXPECT_FALSE(isShown()) << "every bed is taken";
}

TEST_F(HatcheryTest, SuggestsANameOfItsOwnForEverybodyWhoCanEverCome) {
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        UserData::UserCharacter->Clear();
        UserData::UserChildren->Clear();
        std::set<std::string> names;
        for (const DSCharacter& kind : TableDataManager::TableOf<DSCharacter>())
            for (int i = 0; i < kind.MaxCount; ++i) {
                const std::string name = CharacterLogic::SuggestName(kind);
                EXPECT_TRUE(names.insert(name).second) << name << " in " << Localization::KITLanguageType();
                UserData::UserChildren->Add({name, name, kind.Key(), "2026-05-01T10:10:00Z"});
            }
    }
}

TEST_F(HatcheryTest, LeadsANewPlayerToTheFirstChild) {
    UserData::CompletedGuideField = 0;
    const BigInt price = UserData::GetCharacterCreateCost();
    UserData::UserInventory->Set(Hearts, price - 1);
    Begin();
    Play({"wait 0.5", "expect no UIHighlight"});
    EXPECT_FALSE(UserData::PlayingGuide) << "who can't pay would be stuck in it";
    // Nor does it take the camera from somebody at whom the player looks closely.
    MainController& main = *MainController::Instance();
    main.OnFocusIn(Scenes::Find("Statue"), {5, 30});
    UserData::UserInventory->Set(Hearts, price);
    Play({"wait 3", "expect no UIHighlight", "back"});
    Play({"until UIHighlight within 4", "expect UITutorialDialogue", "wait 1.6"});
    m_hatchery->m_floatingUI->OnClick();
    Play({"until UIPopulationManager within 1", "wait 2", "expect UIHighlight", "expect no UITutorialDialogue",
          "tap Faces/UIPopulationSlot/Btn_Action", "until UIMessagePopup within 1", "wait 2",
          "tap UIMessagePopup/PositiveBtn", "until UITextEditorPopup within 6", "wait 0.5",
          "tap UITextEditorPopup/PositiveBtn", "wait 2"});
    EXPECT_TRUE(UserData::PlayingGuide) << "until the child is there";
    UserData::UserChildren->Add({"pim", "Pim", 1001, "2026-05-01T10:10:00Z"});
    Pass(0.5f);
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::CreateChild));
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide9");
    EXPECT_FALSE(UserData::PlayingGuide);
}

TEST_F(HatcheryTest, LeadsNobodyToWhatTheyHaveFoundAlone) {
    UserData::CompletedGuideField = 0;
    UserData::UserChildren->Add({"pim", "Pim", 1001, "2026-05-01T10:10:00Z"});
    Begin();
    Play({"wait 0.5", "expect no UIHighlight"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide9");
}
}  // namespace
