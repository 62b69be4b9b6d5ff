/*
 * Puts the player on the island and checks who gets the camera, the screens and the bubbles when
 * several things want them at once. The tests step time with Pass and Play and read the state of
 * the controller, the camera and the screens in between, so a check right after a call sees what
 * holds before the next step. Residents are either bare ones from Move, entered in the character
 * manager's cache, or ones built from a prefab for close looks. The latter get plain pointers to
 * records local to the test, so they are destroyed before those records go.
 */
#include "scenes/main_controller.h"

#include "../ui/screen_test.h"
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_ui.h"
#include "bubbles/floating_ui.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "core/touchable_object.h"
#include "engine/interface/opacity_group.h"
#include "engine/picture/camera.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "events/attendance_argument.h"
#include "events/ui_season_pass.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/ui_footer.h"
#include "player/attendance_container.h"
#include "player/character_data.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "player/quest_container.h"
#include "player/user_duration.h"
#include "scenes/resident_bubbles.h"
#include "scenes/trace_object.h"
#include "ui/loading_indicator.h"
#include "ui/ui_text_editor_popup.h"

namespace {
using testing::IsNull;
using testing::NotNull;

class MainControllerTest : public ScreenTest {
protected:
    // The controller is fetched last, once the island has been entered and half a second has
    // passed, because m_main is taken just once and used by the tests without a null check.
    void SetUp() override {
        ScreenTest::SetUp();
        EnterIsland();
        Pass(0.5f);
        m_main = MainController::Instance();
    }

    // Makes a resident without a prefab: pivot and bubble target are both its own object, its
    // record holds the given wears, and the cache entry under its name is what lets the code under
    // test find it.
    CharacterModel* Move(const char* name, std::vector<int32_t> wears) {
        auto* resident = SceneObject::Create(name)->Add<CharacterModel>();
        resident->m_pivot = resident->m_uiTarget = resident->Owner();
        m_records.push_back(CharacterData::Create(name, 1));
        // The resident gets a plain pointer. Later calls may make the vector grow, but that moves
        // the unique_ptrs and not the records, so pointers given out earlier stay valid.
        resident->m_data = m_records.back().get();
        resident->m_data->m_inventory = std::move(wears);
        CharacterManager::Instance().m_cached.Set(name, resident);
        return resident;
    }

    MainController* m_main = nullptr;
    // Owns the records of the residents from Move until the fixture is destroyed, which is after
    // the test body.
    std::vector<std::unique_ptr<CharacterData>> m_records;
};

TEST_F(MainControllerTest, ALookAtAThingPutsTheScreensAwayUntilItEnds) {
    SceneObject* statue = Scenes::Find("Statue");
    m_main->OnFocusIn(statue, {5, 30});
    Pass(3);
    Play({"expect UICamera", "expect no UIHeader"});
    EXPECT_FALSE(m_main->WorldSpaceCanvas()->IsActive());
    // Taken after three seconds, when the camera should have arrived. The exact comparison below
    // holds only if it stands quite still, so a second look that began to move it would show.
    const glm::vec3 near = CameraManager::Instance().m_mainCamera->Owner()->Position();
    m_main->OnFocusIn(Scenes::Find("LandMark"), {5, 30});  // one at a time
    Pass(1);
    EXPECT_EQ(CameraManager::Instance().m_mainCamera->Owner()->Position(), near);

    // The screens have a second each to change over. The further 2.5 seconds are for the camera,
    // whose mode is checked only after its way back.
    Play({"tap UICamera/Btn_Close", "until UIHeader within 1", "until no UICamera within 1", "wait 2.5"});
    EXPECT_TRUE(m_main->WorldSpaceCanvas()->IsActive());
    EXPECT_EQ(CameraManager::Instance().m_worldCamera->m_mode, GameCamera3D::Mode::Local);
}

// Goes through three states of the camera: a look and a fixed view, in which touches must change
// nothing, and the way back, in which a touch counts again.
TEST_F(MainControllerTest, NothingElseTakesTheCameraDuringALook) {
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    // Touches each touchable thing in the scene, gives what that may start 0.2 seconds to show,
    // and returns how many there were.
    const auto touchAll = [] {
        const auto things = Scenes::FindAll<TouchableObject>();
        for (TouchableObject* each : things) each->OnTouchEvent({});
        Pass(0.2f);
        return things.size();
    };
    SceneObject* lighthouse = Scenes::Find("Lighthouse")->Find("Sight");
    camera.OnFocusing(lighthouse, 5, 30, lighthouse);
    Pass(3);
    // The number guards the test itself: with nothing to touch, the check below would pass without
    // proving anything.
    EXPECT_GT(touchAll(), 10u);
    EXPECT_TRUE(camera.IsFocusingObject(lighthouse->Id()));

    // As in the kitchen.
    camera.OnFixedCamera(Scenes::Find("Castle"));
    touchAll();
    EXPECT_EQ(camera.m_mode, GameCamera3D::Mode::Fixed);
    Play({"expect no UICamera", "expect no UIRide", "expect no UIFacilitiesWorkerFocusing"});

    // On its way back it is free again.
    m_main->OnResetCamera();
    // Half a second is less than the way back takes elsewhere in these tests, so the touch comes
    // while the camera is still moving.
    Pass(0.5f);
    lighthouse->Need<TouchableObject>().OnTouchEvent({});
    EXPECT_TRUE(camera.IsFocusingObject(lighthouse->Id()));
}

// What begins by itself waits for that.
TEST_F(MainControllerTest, TheViewIsFreeWhileNothingElseHasThePlayer) {
    // One way of being busy, with the calls that start and end it. The name appears only in
    // failure messages.
    struct Occupation {
        const char* name;
        std::function<void()> begins, ends;
    };
    // Entries that go through Play or m_main capture this. In the last one a comma joins two
    // calls, so going away and fading the screens happen in the same frame.
    const Occupation all[]{
        {"a question", [] { Screens().ShowUI("UIMessagePopup", Question("Stay?")); },
         [] { Screens().Hide("UIMessagePopup"); }},
        {"a box that is still shut", [] { OpenSample("UIShopRandomboxRewardGet", ""); },
         [] { Screens().Hide("UIShopRandomboxRewardGet"); }},
        {"photographs", [] { Ref(Screens().GetUI<UIFooter>())->OnCamera(); }, [this] { Play({"back"}); }},
        {"a close look", [this] { m_main->OnFocusIn(Scenes::Find("Statue"), {5, 30}); }, [this] { Play({"back"}); }},
        {"a button that has yet to answer", [this] { Play({"tap Btn_Option"}); }, [] { Screens().Hide("UIOption"); }},
        {"a reply to come", [] { Screens().SetScreenLock(); }, [] { Screens().SetScreenUnlock(); }},
        {"the way to another scene", [] { Screens().FadeOn(0); }, [] { Screens().FadeOff(0); }},
        {"a rest", [] { OfflineManager::Instance().OnChangeStatusEvent(true), Screens().DeActivateUI(0.2f); },
         [] { OfflineManager::Instance().OnChangeStatusEvent(false), Screens().ActivateUI(0.2f); }}};
    CameraManager::Instance().Init(m_main->Home(), GameCamera3D::Mode::Local);
    m_main->SetSurroundings(true);
    // The view is checked three times a round: free before, taken at once after the start with no
    // frame in between, and still taken a second later. The second check catches a state that
    // would count only from the next frame on. The three seconds at the top also let the previous
    // round's ending finish.
    for (const Occupation& each : all) {
        Pass(3);
        EXPECT_TRUE(Screens().IsViewFree()) << "before " << each.name;
        each.begins();
        EXPECT_FALSE(Screens().IsViewFree()) << each.name;
        Pass(1);
        EXPECT_FALSE(Screens().IsViewFree()) << each.name;
        each.ends();
    }
    // The last entry has no next round to check that its ending freed the view, so that is done
    // here.
    Pass(3);
    EXPECT_TRUE(Screens().IsViewFree());
}

// It would open in the middle of that.
TEST_F(MainControllerTest, WhoGoesElsewhereHasTappedNothingBefore) {
    m_main->SetSurroundings(true);
    // Two ways to leave: a close look within the scene, and the loading indicator that goes before
    // another scene.
    for (const auto& leave : std::initializer_list<std::function<void()>>{
             [this] { m_main->OnFocusIn(Scenes::Find("Statue"), {5, 30}); },
             [this] {
                 // Started as a routine, so the call returns while the indicator is still on its
                 // way, as close behind the tap as the look above.
                 m_main->StartRoutine(LoadingIndicator::Instance().ShowSceneLoadIndicator(true, glm::vec4{1}));
             }}) {
        Pass(3);
        Play({"tap Btn_Option"});
        // No time is passed between tap and leaving, so the button's answer is still outstanding.
        // A second later the option screen must not have opened.
        leave();
        Play({"wait 1", "expect no UIOption", "back"});
    }
}

TEST_F(MainControllerTest, WhoIsLedElsewhereLeavesWhatTheyLookAt) {
    // The entries have a beginning but no ending, since a single call, FreesView, has to end them
    // all.
    const std::pair<const char*, std::function<void()>> modes[]{
        {"photographs", [] { Ref(Screens().GetUI<UIFooter>())->OnCamera(); }},
        {"a sight", [this] { m_main->OnFocusIn(Scenes::Find("Statue"), {5, 30}); }},
        {"the hour", [] { Screens().ShowUI("UIMood"); }},
        {"a ride", [] { Scenes::FindFirst<TraceObject>()->OnTouchEvent({}); }},
        {"a sheet over the island", [] { Screens().ShowUI("UICharacterBookMarkPopup"); }},
        {"a question over a sheet",
         [] {
             Screens().ShowUI("UIFacilitiesUpgradePopup");
             // The question lies on top of the sheet, so one call has to clear two layers.
             Screens().ShowUI("UIMessagePopup", Question("Stay?"));
         }},
        {"what a nest has given", [] { OpenSample("UINestRewardGet", ""); }},
        {"the season's quests",
         [] {
             OpenSample("UISeasonPass", "");
             Screens().GetUI<UISeasonPass>()->ShowQuestList();
         }},
        {"a calendar after midnight",
         [] {
             // The record carries yesterday's time and the screen is opened for the same id, 2, so
             // the calendar shown belongs to a day that is over.
             UserData::UserAttendance->Add(AttendanceData::Create(2, 4, 1, Now().AddDays(-1)));
             Screens().ShowUI("UIAttendanceFirstUser", AttendanceArgument{.m_attendanceID = 2});
         }},
        {"wishes whose presents still fly", [] {
             Screens().ShowUI("UIQuest");
             MassiveCollectingItemUI::Action(UserData::UserInventory->GoldID(), {540, 960, 0}, 10);
         }}};
    m_main->SetSurroundings(true);
    for (const auto& [name, begin] : modes) {
        Pass(3);
        EXPECT_TRUE(Screens().IsViewFree()) << "before " << name;
        begin();
        Pass(1);
        // Makes sure that there is something to leave, or FreesView could return true without
        // having done anything.
        EXPECT_FALSE(Screens().IsViewFree()) << name;
        EXPECT_TRUE(m_main->FreesView()) << name;
        // Checked with no time passed: the other mode has to be over when FreesView returns,
        // though screens may still be closing. That the view is free again is checked after the
        // next three seconds.
        EXPECT_FALSE(Screens().IsInAnotherMode()) << name;
    }
    Pass(3);
    EXPECT_TRUE(Screens().IsViewFree());
    // Also off a gull that was tapped in this very frame.
    Scenes::FindFirst<TraceObject>()->OnTouchEvent({});
    // Nothing has passed since the touch, so the ride is only just beginning. It has to be called
    // off all the same, with its screen gone and the header back within a second.
    EXPECT_TRUE(m_main->FreesView());
    Play({"until no UIRide within 1", "expect UIHeader"});
    // But nobody is left without a name.
    m_main->SetSurroundings(false);
    // Opened with an empty argument, thus without a way to cancel. FreesView has to return false
    // and leave the popup standing.
    Screens().ShowUI<UITextEditorPopup>(UITextEditorPopup::UIArgument{});
    EXPECT_FALSE(m_main->FreesView());
    Play({"wait 0.5", "expect UITextEditorPopup", "expect no UISystemMessagePopup"});
    // With a cancel callback the same popup may be left: FreesView returns true and the popup
    // closes. The callback turns the surroundings on again, which were off since the first popup.
    Screens().ShowUI<UITextEditorPopup>({.m_cancel = [this] { m_main->SetSurroundings(true); }});
    EXPECT_TRUE(m_main->FreesView());
    Play({"until no UITextEditorPopup within 1"});
}

// The clock of the idle pay may begin to ring while the player looks at something.
TEST_F(MainControllerTest, ABubbleThatBeginsDuringALookIsThereAfterIt) {
    m_main->SetSurroundings(false);
    FloatingUI* bubble = FloatingUI::Get(FloatingUI::Growth, m_main->WorldSpaceCanvas());
    // Activated while the surroundings are off. The bubble must stay out of sight now, yet appear
    // later without a second call to Active.
    bubble->Active(Scenes::Find("Statue"));
    Pass(0.5f);
    Play({"expect no GrowthUI"});
    m_main->SetSurroundings(true);
    Pass(0.5f);
    Play({"expect GrowthUI/Btn_Action"});
}

// Follows the opacity of the world space canvas through an absence: down to 0 in half a second, up
// to 1 in another half, with taps accepted again only towards the end.
TEST_F(MainControllerTest, BubblesFadeWhileThePlayerIsAway) {
    const auto* look = m_main->WorldSpaceCanvas()->Get<OpacityGroup>();
    OfflineManager::Instance().OnChangeStatusEvent(true);
    Pass(0.5f);
    EXPECT_EQ(look->Opacity(), 0);
    OfflineManager::Instance().OnChangeStatusEvent(false);
    // A fifth of the half second has gone, so the bubbles are still faint and must not take taps.
    Pass(0.1f);
    EXPECT_FALSE(look->IsInteractable()) << "nobody can mean what they don't see yet";
    Pass(0.4f);
    EXPECT_EQ(look->Opacity(), 1);
    EXPECT_TRUE(look->IsInteractable());
    // A return without an absence before it. No time passes before the check, so a fade that
    // started over and blocked taps would be noticed.
    OfflineManager::Instance().OnChangeStatusEvent(false);  // a machine has slept, or the clock was put right
    EXPECT_TRUE(look->IsInteractable());
}

TEST_F(MainControllerTest, SomebodyWouldLikeAPhotographFromTheQuestsTimeOn) {
    CharacterModel* resident = Move("Ada", {});
    resident->m_ui->m_floatingUI = FloatingUI::Get(FloatingUI::Growth, m_main->WorldSpaceCanvas());
    // A second ago means the quest is due now. Further down the time is set a minute ahead, and
    // the same call then has to take the bubble away.
    UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(-1);
    ResidentBubbles::AskForPhotograph(*m_main);
    EXPECT_THAT(m_main->m_cameraUI.Get(), IsNull()) << "they wear another bubble";
    resident->m_ui->m_floatingUI = nullptr;
    ResidentBubbles::AskForPhotograph(*m_main);
    ASSERT_THAT(m_main->m_cameraUI.Get(), NotNull());
    EXPECT_EQ(resident->m_ui->m_floatingUI, m_main->m_cameraUI);
    // The click is followed by the reset at once, so the look is over before a photograph was
    // taken and the resident has to keep the bubble.
    m_main->m_cameraUI->OnClick();
    m_main->OnResetCamera();
    EXPECT_EQ(resident->m_ui->m_floatingUI, m_main->m_cameraUI) << "no heart shows beside it after a look without one";

    UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(60);
    ResidentBubbles::AskForPhotograph(*m_main);
    EXPECT_FALSE(m_main->m_cameraUI);
    EXPECT_FALSE(resident->m_ui->m_floatingUI) << "or they would count as taken for good";
}

TEST_F(MainControllerTest, EverybodyHasAPlaceForWhatFloatsOverThemUntilTheyGo) {
    CharacterModel* ada = Move("Ada", {});
    CharacterModel* otto = Move("Otto", {});
    // A copy of the reference, made while ada lives. After the destruction it can still be asked
    // whether its object is gone, whereas ada is then a plain pointer that must not be used.
    const Ref place = ada->m_ui.Get();
    ASSERT_THAT(place.Get(), NotNull());
    EXPECT_NE(otto->m_ui, place);
    ada->Owner()->DestroyNow();
    Pass(0.1f);
    EXPECT_FALSE(place);
    EXPECT_TRUE(otto->m_ui);
}

TEST_F(MainControllerTest, TheLeastDressedSpeaksForAWhile) {
    UserData::Duration& times = *UserData::UserDuration;
    // The first key of the table will do, so the test depends on no particular item.
    const int32_t hat = TableDataManager::TableOf<DSCharacter_Prop>().begin()->Key();
    // Sets the start and the end of a speech in seconds from now, negative for the past, and
    // returns the bubble or null. With -1 and 10 the speech is due and has ten seconds left, with
    // 5 and 10 it has yet to start, and with -10 and -1 it ended a second ago.
    const auto speak = [&](double nextIn, double overIn) {
        times.m_nextCharacterSpeech = Now().AddSeconds(nextIn);
        times.m_nextCharacterSpeechRefresh = Now().AddSeconds(overIn);
        ResidentBubbles::Speak(*m_main);
        return m_main->m_simpleBubbleUI.Get();
    };
    Move("Ada", {hat, hat});
    EXPECT_THAT(speak(-1, 10), IsNull()) << "nobody talks to the air";
    // Though nobody spoke, the time that was a second ago must have moved into the future.
    EXPECT_GT(times.m_nextCharacterSpeech, Now());
    // One hat against Ada's two makes Otto the least dressed, so the bubble is expected over him.
    CharacterModel* otto = Move("Otto", {hat});
    EXPECT_THAT(speak(5, 10), IsNull());
    EXPECT_THAT(speak(-1, 10), NotNull());
    EXPECT_EQ(otto->m_ui->m_floatingUI, m_main->m_simpleBubbleUI);
    // Here the speech is over, and the call has to clear both the controller's bubble and the
    // resident's reference to it.
    EXPECT_THAT(speak(-10, -1), IsNull());
    EXPECT_FALSE(otto->m_ui->m_floatingUI);
}

// Sets a glance of three seconds against a look without a fixed end. The glance running out must
// free the resident only if no look has begun meanwhile.
TEST_F(MainControllerTest, WhoIsLookedAtStaysForThePlayerUntilTheEnd) {
    const SceneObject* place = Scenes::Find("Statue");
    const auto record = CharacterData::Create("ada", 1001);
    record->m_photosynthesis = 50;
    auto* ada = CreateFrom("Prefab/Folk/Resident")->Add<CharacterModel>();
    ada->Owner()->SetPosition(place->Position());
    ada->Set(record.get());
    auto* will = ada->GetAI<CharacterAI>();

    will->GlanceAtPlayer(3);
    EXPECT_FALSE(will->Interactable());
    Pass(3.5f);
    EXPECT_TRUE(will->Interactable()) << "a glance is short";

    will->GlanceAtPlayer(3);
    // The look begins while the second glance still has its three seconds to go. After 3.5 seconds
    // that glance is over, but the resident must remain taken.
    EXPECT_TRUE(m_main->OnFocusIn(*ada));
    Pass(3.5f);
    EXPECT_TRUE(will->IsInteracting()) << "the end of the glance isn't that of the look";
    // A second request for the resident already looked at is refused and must not disturb the
    // look, whose screen is closed by its button next.
    EXPECT_FALSE(m_main->OnFocusIn(*ada));
    Play({"expect UICharacterFocusing", "tap UICharacterFocusing/Btn_Close1", "until UIHeader within 1"});
    EXPECT_TRUE(will->Interactable());
    ada->Owner()->DestroyNow();
}

TEST_F(MainControllerTest, TheCameraGoesAroundWhatHidesAResident) {
    const SceneObject* eye = CameraManager::Instance().m_mainCamera->Owner();
    const auto record = CharacterData::Create("ada", 1001);
    auto* ada = CreateFrom("Prefab/Folk/Resident")->Add<CharacterModel>();
    ada->Owner()->SetPosition(eye->Position() + glm::vec3(0, -10, 20));  // in the open air
    ada->Set(record.get());
    SceneObject* wall = SceneObject::Create("Wall");
    // The resident is (0, -10, 20) from the eye, about 22.4 away, so 0.15 of the way back puts the
    // wall about 3.35 from them. The look ends at 6.5, so a camera that merely came closer along
    // the same line would still have the wall before it.
    wall->SetPosition(glm::mix(ada->Owner()->Position(), eye->Position(), 0.15f));
    wall->SetLayer(Layers::Houses);
    wall->Add<BoxCollider>()->SetSize({3, 3, 0.5f});
    // Casts a ray from the eye to the resident's pivot and no further, so houses behind them don't
    // count. The mask lets it hit the wall's layer alone.
    const auto isHidden = [&] {
        const glm::vec3 way = ada->m_pivot->Position() - eye->Position();
        return Physics::Raycast({eye->Position(), glm::normalize(way)}, glm::length(way), 1 << Layers::Houses);
    };
    Pass(0.1f);
    // If the wall hid nothing at the start, the check after the look would prove nothing.
    ASSERT_TRUE(isHidden());
    m_main->OnFocusIn(*ada);
    Pass(2.5f);
    EXPECT_FALSE(isHidden());
    EXPECT_THAT(glm::distance(eye->Position(), ada->m_pivot->Position()), testing::FloatNear(6.5f, 0.1f));
    m_main->OnResetCamera();
    ada->Owner()->DestroyNow();
}

TEST_F(MainControllerTest, TheCameraGoesAroundTheFountainAndTheClock) {
    SceneObject* eye = CameraManager::Instance().m_mainCamera->Owner();
    const auto record = CharacterData::Create("ada", 1001);
    auto* ada = CreateFrom("Prefab/Folk/Resident")->Add<CharacterModel>();
    ada->Set(record.get());
    // Gives the distance on the ground, height left out, between a thing and the line from
    // resident to eye: the cross product of both ways divided by the length of the line. With way
    // (3, 4) and there (0, 2) in x and z that is |3 * 2 - 4 * 0| / 5 = 1.2. The eye must not be
    // straight above the resident, or the divisor is 0.
    const auto besideSight = [&](const glm::vec3& thing) {
        const glm::vec3 way = eye->Position() - ada->Owner()->Position(), there = thing - ada->Owner()->Position();
        return std::abs(way.x * there.z - way.z * there.x) / std::hypot(way.x, way.z);
    };
    for (const char* name : {"Statue", "AlarmClock"}) {
        const glm::vec3 thing = Scenes::Find(name)->Position();
        // Resident, thing and eye stand in one line, 2 behind and 5 before the thing, so
        // besideSight starts at about 0.
        ada->Owner()->SetPosition(thing + glm::vec3(0, 0, -2));
        eye->SetPosition(thing + glm::vec3(0, 1.5f, 5));
        Pass(0.1f);
        ASSERT_LT(besideSight(thing), 0.8f) << name;
        m_main->OnFocusIn(*ada);
        Pass(2.5f);
        EXPECT_GT(besideSight(thing), 1.2f) << name;
        // The reset gets its 2.5 seconds before the next round places the eye by hand, or the
        // returning camera would move it again.
        m_main->OnResetCamera();
        Pass(2.5f);
    }
    ada->Owner()->DestroyNow();
}

TEST_F(MainControllerTest, NeitherABenchNorAPasserByStandsBeforeWhoIsLookedAt) {
    const SceneObject* eye = CameraManager::Instance().m_mainCamera->Owner();
    const auto record = CharacterData::Create("ada", 1001), other = CharacterData::Create("will", 1001);
    auto* ada = CreateFrom("Prefab/Folk/Resident")->Add<CharacterModel>();
    const glm::vec3 feet = eye->Position() + glm::vec3(0, -10, 20);  // in the open air
    ada->Owner()->SetPosition(feet);
    ada->Set(record.get());
    // The level direction from the resident to the eye. From (0, 10, -20) it becomes (0, 0, -1),
    // so things placed along it stand on the ground between the two.
    glm::vec3 ahead = eye->Position() - feet;
    ahead = glm::normalize(glm::vec3(ahead.x, 0, ahead.z));

    SceneObject* bench = Template::Parse("Bench  MeshCollider model=Model/Bench", "bench")->Build();
    bench->SetLayer(Layers::Obstacles);
    for (const float away : {0.8f, 1.1f, 1.5f}) {
        bench->SetPosition(feet + ahead * away);
        bench->SetLocalRotation(glm::quatLookAtLH(ahead, glm::vec3(0, 1, 0)));
        Pass(0.1f);
        m_main->OnFocusIn(*ada);
        Pass(2.5f);
        const glm::vec3 way = eye->Position() - feet;
        const glm::vec3 aside = glm::normalize(glm::vec3(way.z, 0, -way.x));
        int hidden = 0;
        // Looks from points on the legs to the eye: heights in steps of 0.05 up to 0.8 and four
        // points across, about sixty rays. Each ray that meets the bench adds one, and at most
        // three may.
        for (float up = 0.05f; up < 0.8f; up += 0.05f)
            for (const float side : {-0.3f, -0.1f, 0.1f, 0.3f}) {
                const glm::vec3 leg = feet + glm::vec3(0, up, 0) + aside * side;
                const glm::vec3 look = eye->Position() - leg;
                hidden += Physics::Raycast({leg, glm::normalize(look)}, glm::length(look), 1 << Layers::Obstacles)
                              .has_value();
            }
        EXPECT_LE(hidden, 3) << "with a bench " << away << " away";
        m_main->OnResetCamera();
        Pass(2.5f);
    }
    // Gone before the second half, so that the camera has only the passer-by to avoid.
    bench->DestroyNow();

    auto* will = CreateFrom("Prefab/Folk/Resident")->Add<CharacterModel>();
    will->Set(other.get());
    // Unlike ada, will is entered in the manager's cache, as Move does with its residents.
    CharacterManager::Instance().m_cached.Set("will", will);
    for (const float aside : {0.0f, 0.95f}) {
        ahead = eye->Position() - feet;
        ahead = glm::normalize(glm::vec3(ahead.x, 0, ahead.z));
        // Will stands 2.5 ahead of ada, first right in the line of sight and then 0.95 to one side
        // of it.
        will->Owner()->SetPosition(feet + ahead * 2.5f + glm::vec3(ahead.z, 0, -ahead.x) * aside);
        Pass(0.1f);
        m_main->OnFocusIn(*ada);
        Pass(2.5f);
        const glm::vec3 way = glm::normalize(eye->Position() - feet), body = will->Owner()->Position() - feet;
        // The distance of will from the line of sight: what is left of body without its part along
        // way. With body (0, 0, 2.5) and way (0.6, 0, 0.8) that part is 2 long, the rest is (-1.2,
        // 0, 0.9), and its length is 1.5. The 0 keeps someone behind ada from being measured
        // against a line that doesn't reach there.
        EXPECT_GT(glm::length(body - way * std::max(0.0f, glm::dot(body, way))), 1.2f) << "who stood " << aside;
        m_main->OnResetCamera();
        Pass(2.5f);
    }
    will->Owner()->DestroyNow();
    ada->Owner()->DestroyNow();
}

// Adds residents with ever fewer hats, four, two and one, so each newcomer has to take the
// recommendation from the one before.
TEST_F(MainControllerTest, RecommendsWhoHasTimeAndRoomForMore) {
    const auto& props = TableDataManager::TableOf<DSCharacter_Prop>();
    const int32_t hat = props.begin()->Key();
    UserData::UserInventory->Set(hat, 1);
    EXPECT_THAT(m_main->RecommendedCharacterFocusing(), IsNull());
    CharacterModel* full = Move("Ada", {hat, hat, hat, hat});
    EXPECT_EQ(m_main->RecommendedCharacterFocusing(), full) << "better than nobody";
    CharacterModel* dressed = Move("Otto", {hat, hat});
    EXPECT_EQ(m_main->RecommendedCharacterFocusing(), dressed);
    CharacterModel* plain = Move("Uma", {hat});
    EXPECT_EQ(m_main->RecommendedCharacterFocusing(), plain);
    plain->m_ui->m_floatingUI = FloatingUI::Get(FloatingUI::Growth, m_main->WorldSpaceCanvas());
    EXPECT_EQ(m_main->RecommendedCharacterFocusing(), dressed) << "who wears a bubble is busy";
    // With no prop left in the inventory, Eve comes wearing one thing from the colour table. She
    // has the fewest hats, yet Otto with two is still expected; Uma is out because of her bubble.
    for (const DSCharacter_Prop& prop : props) UserData::UserInventory->Set(prop.Key(), 0);
    Move("Eve", {TableDataManager::TableOf<DSCharacter_Color>().begin()->Key()});
    EXPECT_EQ(m_main->RecommendedCharacterFocusing(), dressed) << "hats don't count while there is no other";
}
}  // namespace
