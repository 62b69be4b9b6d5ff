/*
 * Follows the guests who drop by on the island, swimmers, gourmets and a baby, through their
 * visits and checks how the camera and the player's finger deal with them. The fixture sets up an
 * account with a restaurant, a nursery and an aquarium and loads the island. Switching a guest's
 * object off and on starts the visit from the beginning, which saves waiting for the facility to
 * send one. Until returns the seconds that something took, so a test can compare a whole visit
 * with its expected times. Live also updates the CharacterManager, which Until leaves out.
 */
#include "../ui/screen_test.h"
#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/child_model.h"
#include "actors/dummy_model.h"
#include "actors/gastronomer_folk.h"
#include "actors/package_base_model.h"
#include "actors/swimmer_folk.h"
#include "actors/swimming_spot.h"
#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wire/user_account.h"
#include "core/camera_manager.h"
#include "core/keep_in_sight.h"
#include "core/layers.h"
#include "engine/interface/touch_target.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/random.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"
#include "engine/world/physics.h"
#include "player/child_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "residents_ui/close_look.h"
#include "scenes/main_controller.h"

namespace {
using testing::Each;
using testing::SizeIs;
using State = CharacterAnimationState;

constexpr int32_t RestaurantID = 4, NurseryID = 5, AquariumID = 8, CradleSong = 7011001;

// The island with the three facilities where somebody drops by.
class PassersByTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // The guests choose at random what they do, and a fixed seed makes the choices the same in
        // each run.
        Random::Seed(3);
        BeginVisit(true);
    }

    // The song in the inventory is what brings the baby, so a test can begin a second visit
    // without it.
    static void BeginVisit(bool hasCradleSong) {
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", DateTime::FromDate(2026, 5, 1));
        for (const int32_t id : {RestaurantID, NurseryID, AquariumID}) account.userFacilities.push_back({id, 1, 1, 1});
        if (hasCradleSong) account.userInventory.push_back({.itemID = CradleSong, .count = "1"});
        UserData::Init(account);
        Scenes::Load("Main");
        Pass(0.5f);
    }
    static void Live(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 30.0f) {
            World::Frame(1 / 30.0);
            CharacterManager::Instance().OnUpdate(1 / 30.0f);
        }
    }
    // Tells the facilities that the scene has started. Tests that leave this out switch the guests
    // on by themselves.
    static void Open() {
        for (const auto& [id, facility] : MainController::Instance()->m_facilities) facility->OnMainSceneStart();
    }

    // The true also finds guests whose object is still switched off, as they are before their
    // visit.
    template<class T> static T& Guest(int32_t facility) {
        return *Ref(MainController::Instance()->GetFacilities(facility)->GetInChildren<T>(true));
    }
    // How long that takes, up to a limit.
    template<class F> static float Until(F&& holds, float limit = 90) {
        // Asks before each frame, so what holds already takes 0 seconds. If it doesn't come to
        // hold, the result is about the limit, which the checks for a shorter time then report.
        float seconds = 0;
        for (; seconds < limit && !holds(); seconds += 1 / 30.0f) World::Frame(1 / 30.0);
        return seconds;
    }
    static bool IsHere(const PasserBy& guest) { return guest.Owner()->IsActive(); }
    static bool Does(const PasserBy& guest, State state) {
        return guest.m_model->m_animation->IsCurrentStateType(state);
    }
    // The ray starts 1 above the body and goes down through water alone. A hit after 1.02 means
    // that the surface is 0.02 below the body, and a negative result that it is above. Without
    // water in reach, 1000 makes any comparison fail.
    static float WaterBelow(const SceneObject& body) {
        const glm::vec3 above = body.Position() + glm::vec3(0, 1, 0);
        const auto water = Physics::Raycast({above, {0, -1, 0}}, 3, 1 << Layers::Water);
        return water ? water->distance - 1 : 1000;
    }
    // Four seconds let the camera arrive at the resident before a test measures the way between
    // them.
    static CharacterModel& LookAtSomebody() {
        Screens().FadeOff(0);
        CharacterModel& resident = *CharacterManager::Instance().GetAll<CharacterModel>(false).back();
        CloseLook::GoOnTo(resident, CloseLook::Mode::Info);
        Live(4);
        return resident;
    }
    // Added to the body's place, a part of this vector lies in the line of sight. Subtracted, it
    // lies behind the body.
    static glm::vec3 WayToCamera(const SceneObject& body) {
        return CameraManager::Instance().m_worldCamera->Owner()->Position() - body.Position();
    }
    static bool IsLookedAt() { return Screens().IsShowUI("UITravelerFocusing"); }
};

TEST_F(PassersByTest, EachSwimmerComesDivesAndGoesHome) {
    Open();
    for (const int32_t facility : {AquariumID, NurseryID}) {
        SCOPED_TRACE(facility);
        auto& swimmer = Guest<SwimmerFolk>(facility);
        // The table is exchanged while the swimmer is off, because the visit that begins
        // afterwards chooses from it.
        swimmer.Owner()->SetActive(false);
        swimmer.m_spot->m_weightTable = {{facility == NurseryID, 1}};  // one floats, the other one swims a round
        swimmer.Owner()->SetActive(true);
        const SceneObject& body = *swimmer.Owner();
        const glm::vec3 start = body.Position(), edge = swimmer.m_spot->Owner()->Position();
        // The run from the start to the edge of the water. The two distances below make sure that
        // the swimmer has arrived and has come a long way.
        EXPECT_NEAR(Until([&] { return Does(swimmer, State::Diving02_1); }), 10.25f, 0.3f);
        EXPECT_LT(glm::distance(body.Position(), edge), 0.1f);
        EXPECT_GT(glm::distance(start, edge), 15);  // or it would run on the spot

        EXPECT_NEAR(Until([&] { return Does(swimmer, State::Diving02_3); }), 1.5f, 0.1f);
        Pass(1.5f);
        EXPECT_TRUE(Does(swimmer, facility == NurseryID ? State::Floating : State::Swimming));
        // Once the dive is over, the pivot hangs on the body again, so moving the body moves the
        // model.
        EXPECT_EQ(swimmer.m_model->m_pivot->Parent(), &body);
        // Looks once a second at whether the body stays level with the water, within 0.02 up or
        // down.
        for (int second = 0; second < 9; ++second, Pass(1))
            EXPECT_LT(std::abs(WaterBelow(body)), 0.02f) << "in the water for " << second;

        // The way home starts at the edge again, takes about as long as the way there and ends
        // near the place where the swimmer came from.
        Until([&] { return Does(swimmer, State::Run); });
        EXPECT_LT(glm::distance(body.Position(), edge), 0.5f);
        EXPECT_NEAR(Until([&] { return !IsHere(swimmer); }), 10, 0.2f);
        EXPECT_LT(glm::distance(body.Position(), start), 1.5f);
    }
}

TEST_F(PassersByTest, SwimmersLetTheFacilityOpenFirst) {
    Open();
    for (const int32_t facility : {AquariumID, NurseryID}) EXPECT_FALSE(IsHere(Guest<SwimmerFolk>(facility)));
    const auto someoneIsHere = [] {
        return IsHere(Guest<SwimmerFolk>(AquariumID)) || IsHere(Guest<SwimmerFolk>(NurseryID));
    };
    // Neither of them may come in the first 9.9 seconds. After the first one has come, both have
    // to be there together within 50 more.
    EXPECT_GT(Until(someoneIsHere), 9.9f);
    EXPECT_LT(Until([] { return IsHere(Guest<SwimmerFolk>(AquariumID)) && IsHere(Guest<SwimmerFolk>(NurseryID)); }),
              50);
}

TEST_F(PassersByTest, AFingerReachesWhomTheyHaveMadeWayFor) {
    const CharacterModel& resident = LookAtSomebody();
    const SceneObject& body = *resident.Owner();
    const glm::vec3 way = WayToCamera(body);
    const DummyModel& diver =
        *CharacterManager::Instance().GetTempCharacter(*TableDataManager::GetData<DSCharacter>(1001));
    // Puts the diver between the resident and the camera, at a third of the way or a little less.
    diver.Owner()->SetPosition(body.Position() + way * 0.3f);
    // Whoever stands in the way gets another layer while they are invisible, so the old one is
    // kept here to compare.
    const int layer = diver.Owner()->Layer();
    Live(1);
    EXPECT_EQ(diver.Owner()->GetInChildren<MeshRenderer>()->Opacity(), 0);
    // The tap is aimed at the resident behind the invisible diver, and their pointing shows that
    // it got there.
    Play({("tap " + body.Name()).c_str()});
    Live(0.3f);
    EXPECT_TRUE(resident.m_animation->IsCurrentStateType(State::Point));
    diver.Owner()->SetPosition(body.Position() - way);
    Live(1);
    EXPECT_EQ(diver.Owner()->Layer(), layer);

    diver.Owner()->SetPosition(body.Position() + way * 0.3f);
    Live(1);
    // Changes the layer while the diver is out of the way. When the view is free again, the old
    // layer must not be put back over this one.
    diver.Owner()->SetLayer(Layers::Stage);
    diver.Owner()->SetPosition(body.Position() - way);
    Live(1);
    EXPECT_EQ(diver.Owner()->Layer(), Layers::Stage) << "a stage has taken them meanwhile";
}

TEST_F(PassersByTest, AFingerReachesThroughAHouseThatIsNotDrawnBeforeSomebody) {
    const CharacterModel& resident = LookAtSomebody();
    const SceneObject& body = *resident.Owner();
    SceneObject* house = SceneObject::Create("House");
    // Halfway to the camera, so its collider is the first thing that a finger would meet.
    house->SetPosition(body.Position() + WayToCamera(body) * 0.5f);
    house->Add<BoxCollider>()->SetSize({1, 3, 1});
    Live(0.1f);
    Play({("tap " + body.Name()).c_str()});
    Live(0.3f);
    EXPECT_TRUE(resident.m_animation->IsCurrentStateType(State::Point));

    // Now the house stands behind the resident. It is made 20 high so that the point 2 above the
    // resident's feet still falls on it.
    house->SetPosition(body.Position() - WayToCamera(body) * 0.5f);
    house->Need<BoxCollider>().SetSize({1, 20, 1});
    Live(0.1f);
    EXPECT_EQ(TouchTarget::InWorld(Camera::Main()->WorldToScreen(body.Position() + glm::vec3(0, 2, 0))), house)
        << "one behind them is drawn";
}

TEST_F(PassersByTest, WhoLeavesTakesTheLookAtThemAlong) {
    for (PasserBy* guest :
         std::initializer_list<PasserBy*>{&Guest<SwimmerFolk>(AquariumID), &Guest<GastronomerFolk>(RestaurantID)}) {
        guest->Owner()->SetActive(true);
        Pass(1);
        // A touch on a guest opens the look at them, with the camera in its focus mode.
        guest->m_model->OnTouchEvent({});
        Pass(1);
        EXPECT_TRUE(IsLookedAt());
        // The guest goes home by themselves while being looked at. The screen has to close and the
        // camera has to let go without the player.
        Until([&] { return !IsHere(*guest); });
        Pass(3);
        EXPECT_FALSE(IsLookedAt());
        EXPECT_NE(CameraManager::Instance().m_worldCamera->m_mode, GameCamera3D::Mode::Focus);
    }
    // Whoever isn't looked at leaves others alone.
    auto& swimmer = Guest<SwimmerFolk>(NurseryID);
    auto& gourmet = Guest<GastronomerFolk>(RestaurantID);
    swimmer.Owner()->SetActive(true);
    // Gives the swimmer a lead of 20 seconds, so that their visit ends while the gourmet is being
    // looked at.
    Pass(20);
    gourmet.Owner()->SetActive(true);
    gourmet.m_model->OnTouchEvent({});
    Until([&] { return !IsHere(swimmer); });
    EXPECT_TRUE(IsLookedAt());
}

TEST_F(PassersByTest, TheCameraGoesAlongOnTheSideThatThePlayerHasChosen) {
    auto& swimmer = Guest<SwimmerFolk>(AquariumID);
    swimmer.Owner()->SetActive(true);
    Pass(0.5f);
    swimmer.m_model->OnTouchEvent({});
    Pass(2);
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    StopKeepingInSight();  // no wall turns it
    Scenes::Find("FadeScreen")->SetActive(false);
    // The drag turns the camera to another side. The wait lets it come to rest before that side is
    // measured.
    Play({"drag 400 900 100 0 0.2", "wait 2.3"});
    // The offset from the guest to the camera. While the guest runs on it has to stay the same,
    // though both of them move.
    const auto side = [&] { return camera.Owner()->Position() - swimmer.m_model->m_pivot->Position(); };
    const glm::vec3 start = swimmer.Owner()->Position(), chosen = side();
    Pass(3);
    // Without this a guest who stands still would pass the check after it.
    EXPECT_GT(glm::distance(swimmer.Owner()->Position(), start), 3);
    EXPECT_LT(glm::distance(side(), chosen), 0.1f);
}

TEST_F(PassersByTest, WhoIsPhotographedStaysUntilThePlayerHasEnough) {
    // Recording needs a graphics device, which may be open already from another test.
    if (!Device::IsOpen() && !Device::Open({200, 200}, false, "")) GTEST_SKIP() << "no picture here";
    Device::SetSize({108, 192});
    Scenes::Find("FadeScreen")->SetActive(false);
    auto& gourmet = Guest<GastronomerFolk>(RestaurantID);
    gourmet.Owner()->SetActive(true);
    Pass(1);
    gourmet.m_model->OnTouchEvent({});
    Play({"wait 1", "tap UITravelerFocusing/Btn_Camera"});
    // Starts the guest's way out while the photo screen is open. From here on just the player's
    // look keeps them.
    gourmet.StartRoutine(gourmet.OnRetrun(1));
    Play({"wait 3", "tap Btn_Toggle", "wait 0.4", "tap Btn_Photo", "wait 0.4", "tap Btn_Recording",
          "until UIRecording within 1", "expect no UITravelerFocusing"});
    EXPECT_FALSE(CharacterManager::Instance().IsShow) << "the others aren't on the film";
    Pass(3);
    EXPECT_TRUE(IsHere(gourmet));
    // The first step back ends the recording alone, and the guest still has to wait.
    Play({"expect UIRecording", "expect no UIHeader", "back", "until no UIRecording within 1", "wait 1"});
    EXPECT_TRUE(IsHere(gourmet));
    // The second one ends the look, and the departure that was put off follows within a tenth of a
    // second.
    Play({"back", "until no UITravelerFocusing within 1", "wait 0.1"});
    EXPECT_FALSE(IsHere(gourmet));
    EXPECT_TRUE(CharacterManager::Instance().IsShow);
}

TEST_F(PassersByTest, WithoutAWaySwimmersStayAndGourmetsStillLeave) {
    // With the mesh disabled no path can be found for anybody.
    Scenes::FindAll<NavigationMesh>().front()->SetEnabled(false);
    auto& swimmer = Guest<SwimmerFolk>(AquariumID);
    auto& gourmet = Guest<GastronomerFolk>(RestaurantID);
    gourmet.m_doingRange = {3, 3};
    swimmer.Owner()->SetActive(true);
    gourmet.Owner()->SetActive(true);
    // At most 3 * 3.4 + 20.5 = 30.7 seconds. The range of 3 to 3 fixes how many things the gourmet
    // does, which keeps this bound exact enough.
    EXPECT_LT(Until([&] { return !IsHere(gourmet); }), 3 * 3.4f + 20.5f);
    Pass(20);
    EXPECT_TRUE(IsHere(swimmer));
    // A swimmer who can't get to the water stands and waits instead of vanishing or running on the
    // spot.
    EXPECT_TRUE(Does(swimmer, State::Idle));
}

TEST_F(PassersByTest, TwoGourmetsHaveBetweenFourAndTenBites) {
    Open();
    std::vector<GastronomerFolk*> here;
    for (auto* each :
         MainController::Instance()->GetFacilities(RestaurantID)->Owner()->GetAllInChildren<GastronomerFolk>(true))
        if (IsHere(*each)) here.push_back(each);
    // Both gourmets have to be there as soon as the facility has opened.
    ASSERT_THAT(here, SizeIs(2));

    GastronomerFolk& gourmet = *here.front();
    // With one entry in the table the gourmet does nothing but eat.
    gourmet.m_weightTable = {{"eat", 1}};
    std::set<int> counts;
    for (int meal = 0; meal < 12; ++meal) {
        gourmet.Owner()->SetActive(false);
        gourmet.Owner()->SetActive(true);
        // A bite lasts 3.3133 seconds, so the time until the gourmet walks off gives the number of
        // bites. About 13.25 seconds are 4, for example.
        counts.insert(static_cast<int>(std::lround(Until([&] { return Does(gourmet, State::Walk); }) / 3.3133f)));
    }
    EXPECT_THAT(counts, Each(testing::AllOf(testing::Ge(4), testing::Le(10))));
    // More than two different numbers in twelve meals show that the number is really drawn at
    // random.
    EXPECT_GT(counts.size(), 2u);
}

TEST_F(PassersByTest, TheBabyComesWithItsSongAndSitsDownBeforeItRests) {
    const auto babies = [] { return CharacterManager::Instance().GetAll<PackageBabyFolk>(false); };
    ASSERT_THAT(babies(), SizeIs(1));
    PackageBabyFolk& baby = *babies().front();
    EXPECT_TRUE(baby.Owner()->IsActive());
    CharacterAnim& shown = *baby.m_animation;
    // Moves the animation by hand, for 200 ticks at most, and tells whether it came to the state.
    const auto passes = [&](State state) {
        for (int tick = 0; tick < 200 && !shown.IsCurrentStateType(state); ++tick, World::Frame(1 / 30.0))
            shown.Process(1 / 30.0f);
        return shown.IsCurrentStateType(state);
    };
    CharacterManager::Instance().m_cached.clear();  // nobody else moves it
    baby.PlayAnimation(State::ChildRunStart, true);
    EXPECT_TRUE(passes(State::ChildRunning));
    // From running, Idle is reached through ChildRunEnd. Asked for again while idle, it has to be
    // there at once without that state.
    baby.PlayAnimation(State::Idle, true);
    EXPECT_TRUE(shown.IsCurrentStateType(State::ChildRunEnd));
    EXPECT_TRUE(passes(State::Idle));
    baby.PlayAnimation(State::Idle, true);
    EXPECT_TRUE(shown.IsCurrentStateType(State::Idle));

    BeginVisit(false);
    EXPECT_THAT(babies(), SizeIs(0));
    UserData::UserInventory->Set(CradleSong, 1);
    // The second round calls the same function with the baby already there, and no second one may
    // come.
    for (const char* when : {"as soon as the song is there", "and only once"}) {
        CharacterManager::Instance().WelcomeWhoComesWithThings();
        EXPECT_THAT(babies(), SizeIs(1)) << when;
    }
}

TEST_F(PassersByTest, TheBabyGetsUpToWalkAndCrawlsAfterwards) {
    PackageBabyFolk& baby = *CharacterManager::Instance().GetAll<PackageBabyFolk>(false).front();
    // Clears what the baby is doing, so that the behaviour started next isn't mixed with it.
    baby.AI()->ResetDoingNow(true);
    const glm::vec3 before = baby.Owner()->Position();
    baby.OnCustomBehaviorUnit01();
    // Updates the characters and tells whether the baby moves at 0.5, the speed of its crawl. As
    // the condition of Until it is run before each frame, which keeps the characters going there
    // too.
    const auto tick = [&] {
        CharacterManager::Instance().OnUpdate(1 / 30.0f);
        return baby.AI()->m_velocity == 0.5f;
    };
    Pass(0.1f);
    // For a bit more than 3 seconds the baby may hardly leave its place, since it has to get up
    // first.
    for (int i = 0; i < 100; ++i) tick(), World::Frame(1 / 30.0);
    EXPECT_LT(glm::distance(baby.Owner()->Position(), before), 0.3f);
    EXPECT_LT(Until(tick), 60);
}

TEST_F(PassersByTest, ALittleOneOfTheNurseryIsIntroducedToo) {
    Open();
    Scenes::Find("FadeScreen")->SetActive(false);
    const auto children = CharacterManager::Instance().GetAll<ChildModel>(false);
    ASSERT_FALSE(children.empty());
    // The rest of the test is about a child with a dummy's data, so it stops here if the first one
    // is another.
    ASSERT_TRUE(children.front()->m_data->m_dummy);
    children.front()->OnTouchEvent({});
    Pass(1);
    // The name and the tooltip come first, and a tap elsewhere closes the tooltip. The camera
    // button swaps the name for the shutter, the info button brings it back, and going back closes
    // the screen.
    Play({"expect TravelerName \"Little One\"", "tap Btn_Tooltip", "wait 0.3", "expect TooltipText ~ \"nursery\"",
          "tap 540 1500", "wait 0.3", "expect no TooltipText", "tap Btn_Camera", "wait 0.3", "expect no TravelerName",
          "expect Btn_TakeShot", "tap Btn_Info", "wait 0.3", "expect TravelerName", "back", "wait 1",
          "expect no UITravelerFocusing"});
    // The camera gets two more seconds to leave its focus mode after the screen has closed.
    Pass(2);
    EXPECT_NE(CameraManager::Instance().m_worldCamera->m_mode, GameCamera3D::Mode::Focus);
}
}  // namespace
