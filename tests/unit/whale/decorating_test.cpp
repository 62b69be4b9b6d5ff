/*
 * Plays the screen on which the whale is dressed, from the slots of its list to the props and the
 * skin in the main scene. The fixture sets up an account with a few things, loads the scene and
 * opens the screen. Tests then tap through scripts or call the screen's methods directly. What was
 * placed is read from UserWhaleDeco, and some tests also check that the objects in the scene
 * agree. Many waits are there for the camera, which flies to and from the whale, and some tests
 * act in the middle of such a flight on purpose.
 */
#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"

#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "engine/interface/slider.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_deco.h"
#include "scenes/main_controller.h"
#include "tutorial/guide.h"
#include "ui/ui_highlight.h"
#include "whale/blowhole.h"
#include "whale/prop_editor.h"
#include "whale/ui_whale_decorating.h"
#include "whale/whale_prop_agent.h"
#include "whale/whale_skin.h"

namespace {
constexpr int32_t Lantern = 3211001, OceanBlue = 3111001, CoralPink = 3111002;

// Somebody with two lanterns and two colours dresses the whale.
class DecoratingTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        // Everything but the lantern is set to zero, so the lantern is the one part the slots can
        // offer. The things are in place before EnterMain, so the scene starts with them.
        for (const DSWhale_Prop& row : TableDataManager::TableOf<DSWhale_Prop>().Rows())
            UserData::UserInventory->Set(row.Key(), row.Key() == Lantern ? 2 : 0);
        for (const int32_t colour : {OceanBlue, CoralPink}) UserData::UserInventory->Set(colour, 1);
        EnterMain();
    }
    // Also used in the middle of a test, where loading the scene again makes the old one go away.
    // The fade is taken off at once so that it doesn't cover the buttons.
    static void EnterMain() {
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
    }
    // The 2.5 seconds cover the flight to the whale. Tests that want to act during a flight start
    // it themselves afterwards.
    static UIWhaleDecorating& Open() {
        MainController::Instance()->OnWhaleDecorating();
        Pass(2.5f);
        return *Screens().GetUI<UIWhaleDecorating>();
    }
    void Tap(const char* button) {
        Play({("tap " + std::string(button)).c_str()});
        Pass(0.5f);
    }
    static const PlacedProps<PropData>& Placed() { return UserData::UserWhaleDeco->m_datas; }
};

TEST_F(DecoratingTest, PlacesWhatThePlayerHasAndThenMovesTheFirst) {
    auto& screen = Open();
    screen.SetPartsTab();
    Play({"expect CountText \"2/2\"", "tap UIFacilitiesSelectableDecoSlot/Btn_Action",
          "until PropEditorMenuUI within 1"});
    // While a thing is being edited the list and the buttons to close and to photograph are gone.
    // Confirming brings them back.
    Play({"expect no ScrollRect", "expect no Btn_Close", "expect no Btn_Camera", "tap Btn_Confirm", "wait 2.5"});
    const std::string first = Placed().First(Lantern)->m_guid;
    Play({"expect CountText \"1/2\"", "tap UIFacilitiesSelectableDecoSlot/Btn_Action",
          "until PropEditorMenuUI within 1", "tap Btn_Confirm", "wait 2.5"});
    EXPECT_EQ(Placed().Count(Lantern), 2);

    // With 0 of 2 left there is nothing new to place, so the same button picks up the lantern that
    // was placed first. Delete then removes that one, which its m_guid proves.
    Play({"expect CountText \"0/2\"", "tap UIFacilitiesSelectableDecoSlot/Btn_Action",
          "until PropEditorMenuUI within 1", "tap Btn_Delete", "wait 0.5"});
    EXPECT_EQ(Placed().Count(Lantern), 1);
    EXPECT_FALSE(Placed().Find(first));
    Play({"expect CountText \"1/2\"", "expect ScrollRect"});
    // Taking off by the key of the item removes the lantern that is left, from the saved data as
    // well as from the scene.
    screen.OnUnEquipParts(Lantern);
    EXPECT_TRUE(Placed().empty());
    EXPECT_TRUE(MainController::Instance()->GetFacilities<Blowhole>()->m_propAgent->m_activeProps.empty());
}

// By the back key in the middle of it, and when the scene goes away.
TEST_F(DecoratingTest, KeepsAnEditThatNobodyConfirms) {
    Open().OnSelectParts(Lantern);
    Pass(0.5f);
    // The slider covers half a turn: 0.5 gives 90 degrees and 0.25 gives 45.
    const auto turn = [](float share) {
        Screens().GetUI<UIWhaleDecorating>()->GetInChildren<Slider>()->SetValue(share);
    };
    const auto angle = [] { return Placed().First(Lantern)->m_angle.z; };
    turn(0.5f);
    Play({"back", "wait 0.5", "expect no UIWhaleDecorating", "expect UIFooter"});
    // Reads the deco again from what was saved, so the angle can't just be left over in memory.
    UserData::UserWhaleDeco->Load();
    ASSERT_EQ(Placed().Count(Lantern), 1);
    EXPECT_EQ(angle(), 90) << "as it was saved";

    EnterMain();
    // Given an m_guid and not an item key, the screen edits the lantern that stands there and adds
    // no second one.
    Open().OnSelectParts(Placed().First(Lantern)->m_guid);
    turn(0.25f);
    Pass(0.5f);
    // The scene goes away in the middle of the edit, with neither Btn_Confirm nor back before it.
    EnterMain();
    ASSERT_EQ(Placed().Count(Lantern), 1);
    EXPECT_EQ(angle(), 45);
}

TEST_F(DecoratingTest, NothingHidesInWhatStandsThereAlready) {
    auto& screen = Open();
    constexpr size_t Things = 16, WithRoom = 10;
    for (size_t i = 0; i < Things; ++i) {
        // Called directly this puts down a new lantern each time, also beyond the two in the
        // inventory, which is how the whale gets crowded.
        screen.OnSelectParts(Lantern);
        Play({"tap Btn_Confirm", "wait 2.5"});
    }
    const auto* blowhole = MainController::Instance()->GetFacilities<Blowhole>();
    const auto& lanterns = *blowhole->m_propAgent->m_activeProps.Find(Lantern);
    ASSERT_EQ(lanterns.size(), Things);
    for (size_t i = 0; i < Things; ++i) {
        const glm::vec3 place = lanterns[i].m_tf->Position();
        // The first ten find places more than 3.4 apart. After that it gets tight and 2.2 has to
        // do. Each pair is measured by the limit of the one that came later, and the hole itself
        // counts as a neighbour.
        const float apart = i < WithRoom ? 3.4f : 2.2f;
        EXPECT_GT(glm::distance(place, blowhole->Owner()->Position()), apart);
        for (size_t j = 0; j < i; ++j) EXPECT_GT(glm::distance(place, lanterns[j].m_tf->Position()), apart);
    }
}

TEST_F(DecoratingTest, WhoeverIsLeavingTouchesNothingMore) {
    auto& screen = Open();
    Play({"back"});
    // No time passes between back and this call, so the screen is still there but already closing.
    // A lantern placed now would also keep the camera from flying freely.
    screen.OnSelectParts(Lantern);
    Pass(3);
    EXPECT_TRUE(Placed().empty());
    EXPECT_TRUE(CameraManager::Instance().m_worldCamera->IsFlyingFreely());
}

TEST_F(DecoratingTest, TheHandleMovesTheThingAndNotTheCamera) {
    Open().OnSelectParts(Lantern);
    // The camera has to be at rest before its view is noted, or the end of its flight would look
    // like a turn caused by the drag.
    Pass(4);
    const SceneObject& eye = *CameraManager::Instance().m_worldCamera->Owner();
    const glm::vec3 view = eye.Forward(), place = Placed().First(Lantern)->m_position;
    Play({"drag PropEditorUI/Move 0 -200", "wait 2"});
    EXPECT_GT(glm::distance(place, glm::vec3(Placed().First(Lantern)->m_position)), 1);
    // A dot product of 0.999 means less than three degrees between the two views.
    EXPECT_GT(glm::dot(view, eye.Forward()), 0.999f);
}

TEST_F(DecoratingTest, FromBehindOneLooksOverTheHouses) {
    Open().OnSelectParts(Lantern);
    Pass(4);
    SceneObject& eye = *CameraManager::Instance().m_worldCamera->Owner();
    const glm::vec3 thing = Placed().First(Lantern)->m_position;
    // Puts the camera 25 units behind the lantern and barely above it. Two seconds later it has to
    // be still behind, but more than 12 units up.
    eye.SetPosition(thing + glm::vec3(0, 2, -25));
    Pass(2);
    const glm::vec3 way = eye.Position() - thing;
    EXPECT_LT(way.z, -10);
    EXPECT_GT(way.y, 12);
}

TEST_F(DecoratingTest, AThingIsEditedWithATapButNotWhileItIsPhotographed) {
    Open().OnSelectParts(Lantern);
    Pass(0.5f);
    // The first tap on the lantern falls while photographing and must not open the menu, not even
    // after back. The same tap on the decorating screen opens it.
    Play({"tap Btn_Confirm", "wait 2.5", "tap Btn_Camera", "wait 0.5", "tap Lantern", "wait 0.5", "back", "wait 0.5",
          "expect ScrollRect", "expect no PropEditorMenuUI", "tap Lantern", "wait 0.5", "expect PropEditorMenuUI"});
}

// The buttons answer a moment after the tap.
TEST_F(DecoratingTest, OfTwoTapsInARowTheFirstCounts) {
    Open().SetPartsTab();
    const char *thing = "tap UIFacilitiesSelectableDecoSlot/Btn_Action", *camera = "tap Btn_Camera";
    // Both taps are played without a wait between them, so the second falls before the first has
    // been answered. In each pair below the second must leave no trace, neither a thing placed nor
    // another screen opened.
    Play({camera, thing, "wait 1", "expect UICamera", "back", "wait 0.5", "expect ScrollRect"});
    EXPECT_TRUE(Placed().empty());
    for (const char* second : {"tap UIWhaleDecorating/Btn_Close", camera})
        Play({"tap Btn_More", second, "wait 1", "expect UIWhaleResourcesPopup", "expect no UICamera", "back",
              "wait 0.5", "expect UIWhaleDecorating/ScrollRect"});
    Play({thing, camera, "wait 1", "expect PropEditorMenuUI", "expect no UICamera"});
}

TEST_F(DecoratingTest, FliesToTheBrowWhereNothingCanStand) {
    auto& screen = Open();
    SceneObject* eye = CameraManager::Instance().m_worldCamera->Owner();
    const glm::vec3 brow = MainController::Instance()->GetFacilities<Blowhole>()->m_editingPivot->Position();
    // From 50 units behind the brow there is no spot in view where a lantern could stand. So
    // selecting one places nothing yet and starts a flight, and the lantern appears when that is
    // over.
    eye->SetPosition(brow + glm::vec3(0, 20, -50));
    Pass(0.1f);
    screen.OnSelectParts(Lantern);
    EXPECT_TRUE(Placed().empty());
    Pass(2.5f);
    EXPECT_EQ(Placed().Count(Lantern), 1);
    // The camera has crossed from behind the brow to the side in front of it.
    EXPECT_GT(eye->Position().z, brow.z);
    Play({"expect PropEditorMenuUI"});
}

TEST_F(DecoratingTest, WhoGoesOnDuringTheFlightToTheBrowPlacesNothing) {
    auto& screen = Open();
    SceneObject* eye = CameraManager::Instance().m_worldCamera->Owner();
    const glm::vec3 brow = MainController::Instance()->GetFacilities<Blowhole>()->m_editingPivot->Position();
    // Each pair is a way to go on and the way back from it. Changing the tab opens nothing, so its
    // way back is just an empty wait.
    for (const auto& [on, back] :
         {std::pair("tap Tab_CommonParts", "wait 0"), {"tap Btn_More", "back"}, {"tap Btn_Camera", "back"}}) {
        eye->SetPosition(brow + glm::vec3(0, 20, -50));
        Pass(0.1f);
        screen.OnSelectParts(Lantern);
        // The step comes 0.3 seconds into the flight. The 3 seconds after it are longer than the
        // flight takes, so a lantern that was merely late would be seen.
        Play({"wait 0.3", on, "wait 3", back, "wait 0.5", "expect no PropEditorMenuUI"});
        EXPECT_TRUE(Placed().empty()) << on;
    }
}

// While the camera is still on its way home.
TEST_F(DecoratingTest, CanBeOpenedAgainAtOnce) {
    // Noted before the first opening. If the screen took the place of a camera still on its way as
    // its home, each round would end a little further off.
    const glm::vec3 home = CameraManager::Instance().m_worldCamera->Owner()->Position();
    Open();
    for (int i = 0; i < 2; ++i)
        Play({"back", "wait 0.5", "tap Btn_Decorating", "until UIWhaleDecorating within 0.5", "wait 0.5"});
    Play({"back", "wait 2.5"});
    EXPECT_LT(glm::distance(home, CameraManager::Instance().m_worldCamera->Owner()->Position()), 0.1f);
}

TEST_F(DecoratingTest, AWornColourComesOffWithASecondTap) {
    Open();
    const auto* skin = MainController::Instance()->GetFacilities<Blowhole>()->Owner()->GetInParents<WhaleSkin>();
    // The same slot is tapped three times: the colour goes on, comes off, which leaves 0, and goes
    // on again. The data and the skin on the whale have to agree each time.
    for (const int32_t worn : {CoralPink, 0, CoralPink}) {
        Play({"tap UIFacilitiesSelectableDecoSlot#2/Btn_Action", "wait 0.5"});
        EXPECT_EQ(UserData::UserWhaleDeco->m_skinID, worn);
        EXPECT_EQ(skin->m_skinID, worn);
        Play({worn ? "expect Equipped" : "expect no Equipped"});
    }
    // CoralPink is still worn here, so another colour replaces it without being taken off first.
    Play({"tap UIFacilitiesSelectableDecoSlot#1/Btn_Action", "wait 0.5"});
    EXPECT_EQ(UserData::UserWhaleDeco->m_skinID, OceanBlue);
}

TEST_F(DecoratingTest, AGuideLeadsToTheFirstThing) {
    // A new account after the tutorial may have this guide behind it, so its bit is cleared. The
    // guide also needs a new thing to lead to.
    UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::Decorating);
    UserData::UserInventory->SetNew(Lantern);
    // Gives the name of what the highlight points at, or nothing when it isn't showing. The wait
    // gives the guide time to take its next step.
    const auto pointedAt = [] {
        Pass(2.5f);
        const auto shown = Screens().GetUI("UIHighlight")->GetArgument<UIHighlight::UIArgument>();
        return Screens().IsShowUI("UIHighlight") ? shown->m_target->Name() : "";
    };
    Open();
    EXPECT_EQ(pointedAt(), "Tab_CommonParts");
    EXPECT_EQ(GuideScreens::Read(), Text(10051));
    Tap("Tab_CommonParts");
    EXPECT_EQ(pointedAt(), "UIFacilitiesSelectableDecoSlot");
    Tap("UIFacilitiesSelectableDecoSlot/Btn_Action");
    // The guide steps back during the edit and goes on after Btn_Confirm, with its pages. Then it
    // counts as completed.
    EXPECT_EQ(pointedAt(), "") << "they move it as long as they like";
    Tap("Btn_Confirm");
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide22");
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::Decorating));
    EXPECT_EQ(Placed().Count(Lantern), 1);
}

TEST_F(DecoratingTest, AGuideThatMayNotBeginYetOrHasMadeWayComesAtTheNextOpening) {
    UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::Decorating);
    UserData::UserInventory->SetNew(Lantern);
    Guide::LeaveAlone();
    Open();
    // The first opening comes too soon after LeaveAlone, so no highlight shows. Half a minute
    // later the next opening brings it.
    Play({"wait 2.5", "expect no UIHighlight", "back", "wait 30", "tap Btn_Decorating", "until UIHighlight within 4"});
    // A popup over the screen makes the guide give way. The first back closes that popup, the
    // second the decorating screen, and the guide starts anew because it was never completed.
    Screens().ShowUI("UIMessagePopup", ScreenSamples::Find("UIMessagePopup")());
    Play({"wait 7", "expect no UIHighlight", "back", "wait 0.5", "back", "wait 1", "tap Btn_Decorating",
          "until UIHighlight within 4"});
}
}  // namespace
