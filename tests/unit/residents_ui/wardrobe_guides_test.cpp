/*
 * Walks through the guides of the resident screen as a player would, by tapping what the guide's
 * frame surrounds. The fixture signs in an account that has its guides behind it, and a test
 * reopens one with Forget before it looks at a resident or starts the guide itself. From then on
 * PointedAt tells which control is framed, GuideScreens::Read takes the text, and ExpectOver
 * checks that the guide is recorded and gone. The order matters, since a step appears only once
 * the one before it has been tapped or read.
 */
#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "data/signed_in.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "residents_ui/resident_guide.h"
#include "scenes/main_controller.h"
#include "ui/ui_highlight.h"

namespace {
// Somebody who has been through all guides but one looks at a resident.
class WardrobeGuidesTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
        MainController::Instance()->SetSurroundings(true);
    }
    // Clears one bit and leaves the rest, so that no other guide comes between: 0b111 without
    // 0b010 is 0b101.
    static void Forget(GuideField guide) { UserData::CompletedGuideField &= ~static_cast<int32_t>(guide); }
    void LookAtSomebody() {
        // front() needs at least one resident, so Main must be loaded and have run for a while.
        auto& somebody = *CharacterManager::Instance().GetAll<CharacterModel>(false).front();
        EXPECT_TRUE(MainController::Instance()->OnFocusIn(somebody, UICharacterFocusing::Mode::Info));
        Pass(2);
    }
    // The control in the frame, once it can be touched.
    static std::string PointedAt() {
        // Two seconds let the frame settle on its next control, so asking also moves the scene on.
        Pass(2);
        const UIBase* frame = Screens().GetUI("UIHighlight");
        if (!frame || !frame->IsShow()) return {};
        const auto shown = frame->GetArgument<UIHighlight::UIArgument>();
        // A frame without a target gives the same empty name as no frame, so an empty answer means
        // that no control is being pointed at.
        return shown->m_target ? shown->m_target->Name() : "";
    }
    // A guide that is recorded but still holds the screen fails here, as does one that closes
    // without being recorded.
    static void ExpectOver(GuideField guide) {
        EXPECT_TRUE(UserData::HasCompletedGuide(guide));
        EXPECT_FALSE(Screens().IsShowUI("UIHighlight"));
        EXPECT_FALSE(UserData::PlayingGuide);
    }
};

TEST_F(WardrobeGuidesTest, TheSunThatIsLeft) {
    Forget(GuideField::CharacterFocusing);
    LookAtSomebody();
    EXPECT_EQ(PointedAt(), "EnergeBar");
    Play({"expect UITutorialDialogue", "tap EnergeBar"});
    EXPECT_EQ(PointedAt(), "GuidePopup");
    EXPECT_EQ(GuideScreens::Read(), Text(10043));
    Pass(0.5f);
    Play({"expect no GuidePopup"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide19");
    ExpectOver(GuideField::CharacterFocusing);
}

TEST_F(WardrobeGuidesTest, FromTheFirstListToTheCupboardAndBack) {
    Forget(GuideField::CharacterInventory);
    LookAtSomebody();
    // Nothing is framed yet: this guide waits until the player taps Btn_Color.
    EXPECT_EQ(PointedAt(), "");
    Play({"tap Btn_Color"});
    EXPECT_EQ(PointedAt(), "ScrollRect");
    EXPECT_EQ(GuideScreens::Read(), Text(10044));
    // Once the page is read the frame moves on without a tap.
    EXPECT_EQ(PointedAt(), "Btn_More");
    Play({"tap Btn_More"});
    EXPECT_EQ(PointedAt(), "Tutorial");
    EXPECT_EQ(GuideScreens::Read(), Text(10045));
    EXPECT_EQ(PointedAt(), "") << "they look around for as long as they like";
    Play({"tap UICharacterResourcesPopup/Btn_Hide", "until no UICharacterResourcesPopup within 1", "wait 0.5"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide20");
    ExpectOver(GuideField::CharacterInventory);
    Play({"expect UICharacterFocusing/ScrollRect"});
}

TEST_F(WardrobeGuidesTest, OfTwoQuickTapsTheFirstCounts) {
    Forget(GuideField::CharacterInventory);
    LookAtSomebody();
    // No wait stands between the two taps, so the second comes while the first is still taking
    // effect. The camera has to win, and the guide that Btn_Color would start must stay away.
    Play({"tap Btn_Camera", "tap Btn_Color"});
    EXPECT_EQ(PointedAt(), "");
    Play({"expect Btn_TakeShot", "tap Btn_Info", "wait 0.5", "tap Btn_Modify", "tap Btn_Color"});
    EXPECT_EQ(PointedAt(), "");
    Play({"tap UITextEditorPopup/Btn_Close", "wait 1", "tap Affection", "tap Btn_Color"});
    EXPECT_EQ(PointedAt(), "");
    // Now the order is turned round: Btn_Color comes first, so the guide starts and the camera
    // stays closed.
    Play({"back", "wait 1", "tap Btn_Color", "tap Btn_Camera"});
    EXPECT_EQ(PointedAt(), "ScrollRect");
    Play({"expect no Btn_TakeShot"});
}

// What opens is about whom one looks at.
TEST_F(WardrobeGuidesTest, NobodyGoesOnBehindWhatHasJustOpened) {
    LookAtSomebody();
    // Play takes C strings here; the joined one lives until the call returns, which covers the
    // whole script.
    for (const std::string way : {"Btn_Next", "Btn_Prev", "Btn_Camera"})
        Play({"tap LockHeadParts", ("tap UICharacterFocusing/" + way).c_str(), "wait 1", "expect UIMessagePopup", "back",
              "until no UIMessagePopup within 1", "expect UICharacterFocusing/Nickname \"Pip\"", "expect no Btn_TakeShot"});
    Play({"tap EnergeBar", "tap UICharacterFocusing/Btn_Camera", "wait 1", "expect no GuidePopup", "tap Btn_Info", "wait 1",
          "tap UICharacterFocusing/Btn_Close1", "until no UICharacterFocusing within 1"});
}

// Who looks at a list meanwhile is taken back to the menu.
TEST_F(WardrobeGuidesTest, SpecialSkins) {
    // With none of the special colours owned there is no item to frame, so the guide has to settle
    // for the list itself.
    for (const DSCharacter_Color& row : TableDataManager::TableOf<DSCharacter_Color>().Rows())
        if (row.Special) UserData::UserInventory->Set(row.Key(), 0);
    Forget(GuideField::SpecialSkin);
    LookAtSomebody();
    Play({"tap Btn_Animation", "wait 0.5"});
    StartResidentGuide(GuideField::SpecialSkin, "SpecialSkin", &UICharacterFocusing::StartSpecialSkinGuide);
    EXPECT_EQ(PointedAt(), "Btn_Color");
    EXPECT_EQ(GuideScreens::Read(), Text(10055));
    Play({"wait 0.5", "tap Btn_Color"});
    EXPECT_EQ(PointedAt(), "Tab_Skin");
    Play({"tap UICharacterFocusing/Tab_Skin"});
    EXPECT_EQ(PointedAt(), "List") << "nobody has one yet";
    EXPECT_EQ(GuideScreens::Read(), Text(10056));
    Pass(0.5f);
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide23");
    ExpectOver(GuideField::SpecialSkin);
}

TEST_F(WardrobeGuidesTest, ShoesWithTheirPlaceOpen) {
    Forget(GuideField::FootParts);
    // Nobody is being looked at here, so the guide has to open the resident's screen itself,
    // within two seconds.
    StartResidentGuide(GuideField::FootParts, "FootParts", &UICharacterFocusing::StartFootPartsGuide);
    Play({"until UICharacterFocusing within 2"});
    EXPECT_EQ(PointedAt(), "Btn_FootParts");
    EXPECT_EQ(GuideScreens::Read(), Text(10057));
    Play({"wait 0.5", "expect no LockFootParts", "tap Btn_FootParts"});
    // What is framed now is left open; only staying on the tapped button would be wrong.
    EXPECT_NE(PointedAt(), "Btn_FootParts");
    EXPECT_EQ(GuideScreens::Read(), Text(10058));
    Pass(0.5f);
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide24");
    ExpectOver(GuideField::FootParts);
}
}  // namespace
