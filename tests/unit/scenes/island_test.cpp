/*
 * Loads the main scene and checks that a player can look at, reach, touch and hear what is in it.
 * Tests in which the scene depends on the account load the tables, sign somebody in and then load
 * Main again, because SetUp loaded it before that account was there. Frames lets the engine run
 * between an action and its check. Views are judged through CameraManager and rays against layers,
 * ways through Navigation, and flights by feeding touches to Input.
 */
#include "../engine/world_test.h"
#include "../net/fake_http.h"
#include "actors/character_manager.h"
#include "common/account/new_account.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "engine/input.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/play/play_senses.h"
#include "engine/sound/sound_source.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"
#include "engine/world/physics.h"
#include "facilities/facilities_base.h"
#include "net/server_sync_time.h"
#include "player/facilities_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_mood.h"
#include "scenes/main_controller.h"

namespace {
using testing::Lt;

// The main scene as it is authored.
class Island : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        Scenes::Load("Main");
        Frames(3);
    }
    // Takes the place of the server; only the quest test answers what it has been asked.
    FakeHttp m_http;
};

TEST_F(Island, TheCameraCanStandAtEachOfItsPoints) {
    const auto& points = MainController::Instance()->m_cameraPositions;
    for (const char* name :
         {"InitCameraPosition", "LevelUpPoint-1", "LevelUpPoint-2", "LevelUpPoint-3", "NavHatcheryCameraPosition",
          "NavNurseryCameraPosition", "NavStoreCameraPosition", "NavPhotosynthesisSquareCameraPosition",
          "NavGroupphotosynthesisCameraPosition", "NavFountainshowCameraPosition", "FoodStuffGuideCameraPosition",
          "GroupPhotosynthesisGuideCameraPosition", "PlayGiftGuideCameraPosition"})
        EXPECT_TRUE(points.contains(name)) << name;

    std::vector<SceneObject*> places;
    for (const auto& [name, point] : points) places.push_back(point.Get());
    // The camera also has to stand at each PerfactView under Island, so these join the named
    // points and go through the same checks.
    Scenes::Find("Island")->ForEachInTree([&](SceneObject& object) {
        if (object.Name() == "PerfactView") places.push_back(&object);
    });
    CameraManager& cameras = CameraManager::Instance();
    for (SceneObject* place : places) {
        cameras.Init(place, GameCamera3D::Mode::Local);
        Frames(5);
        // The positions are compared exactly: five frames after Init nothing may have pushed the
        // camera off its point.
        EXPECT_EQ(cameras.m_mainCamera->Owner()->Position(), place->Position()) << place->Path();
        // A ray straight down must meet CameraSurface within 100 units.
        EXPECT_TRUE(Physics::Raycast({place->Position(), {0, -1, 0}}, 100, 1 << Layers::CameraSurface))
            << place->Path();
    }
}

// After the title one comes in above the whole whale; after that, at home or at one's facilities.
TEST_F(Island, WhoComesBackLooksAtWhatTheyOwn) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    UserData::UserFacilities->Add(2, 1, 1, 1, Now());
    std::set<std::string> seen;
    // The view can differ from one arrival to the next, so forty are tried and the set gathers
    // what they showed.
    for (int i = 0; i < 40; ++i) {
        Scenes::Load("Main");
        Frames(3);
        const glm::vec3 eye = CameraManager::Instance().m_mainCamera->Owner()->Position();
        // The eye can be compared exactly with a view, because the camera is put right on its
        // point.
        for (const auto& each : UserData::UserFacilities->GetAll())
            if (const auto* view = Scenes::Find(each.Data->Type)->FindChild("PerfactView");
                view && view->Position() == eye)
                seen.insert(each.Data->Type);
        if (MainController::Instance()->m_cameraPositions["InitCameraPosition"]->Position() == eye) seen.insert("home");
    }
    EXPECT_TRUE(seen.contains("home"));
    // Home alone would make the size 1, so at least one facility must have been shown as well.
    EXPECT_GT(seen.size(), 1u);
}

TEST_F(Island, ItsGroundWaitsForTheFacilitiesAlsoWhileTheServerIsAskedForQuests) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    UserData::UserQuest->QuestSlotSize = 99;
    // Unless the quests have expired the scene would have no reason to ask for them, and the test
    // would prove nothing.
    ASSERT_TRUE(UserData::UserQuest->HasExpired());
    Scenes::Load("Main");
    Frames(3);
    // Nothing has been answered yet, so there must be no ground to walk on.
    EXPECT_FALSE(Navigation::Nearest({}));
    // The size is read anew in each round, so requests that come up after an answer are answered
    // too. If none is left and there is still no ground, the check below fails.
    for (size_t i = 0; i < m_http.requests.size() && !Navigation::Nearest({}); ++i) {
        m_http.Answer(R"({"serverTime": "2026-03-05T10:00:00+00:00"})");
        Frames(9);
    }
    EXPECT_TRUE(Navigation::Nearest({}));
}

TEST_F(Island, EveryFacilityHasItsPlaceAndAWayToIt) {
    ASSERT_TRUE(TableDataManager::Instance().Load(true));
    const glm::vec3 start = Scenes::Find("Lane_01")->Position();
    for (const DSFacilities& row : TableDataManager::Instance().m_tableFacilities) {
        SceneObject* facility = Scenes::Find(row.Type);
        ASSERT_TRUE(facility) << row.Type;
        const SceneObject* worker = facility->Find("WorkerPoint");
        // A facility without a WorkerPoint has nobody to walk to.
        if (!worker) continue;
        NavigationPath path;
        ASSERT_TRUE(Navigation::FindPath(start, worker->Position(), path));
        // The path may end beside the worker, but less than 2.5 away. The status is checked too,
        // since a partial path could also end that close.
        EXPECT_THAT(glm::distance(path.corners.back(), worker->Position()), Lt(2.5f)) << row.Type;
        EXPECT_EQ(path.status, NavigationPath::Status::Complete) << row.Type;
    }
}

// From where the player arrives, with every house built that could hide them.
TEST_F(Island, AFingerFindsEverybodyWhoWorksThere) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    for (const DSFacilities& row : TableDataManager::Instance().m_tableFacilities)
        UserData::UserFacilities->Add(row.Key(), 1, 1, 1, Now());
    Scenes::Load("Main");
    Frames(9);  // until the residents are there
    MainController& main = *MainController::Instance();
    for (const auto& [id, facility] : main.m_facilities) {
        facility->Init(main.WorldSpaceCanvas());
        facility->OnMainSceneStart();
    }
    CameraManager::Instance().Init(main.m_cameraPositions["InitCameraPosition"].Get(), GameCamera3D::Mode::Local);
    Scenes::Find("FadeScreen")->SetActive(false);
    CharacterManager::Instance().Owner()->SetActive(false);  // residents pass by, houses stay
    main.WorldSpaceCanvas()->SetActive(false);               // and a bubble is there to be tapped
    Frames(5);
    // PlaceToTouch puts its reason in here, and the failure message prints it.
    std::string why;
    for (const auto& [id, facility] : main.m_facilities)
        if (facility->m_workerTf)
            EXPECT_TRUE(PlaySenses::PlaceToTouch(*facility->m_workerTf, why))
                << facility->Owner()->Name() << ": " << why;
}

TEST_F(Island, ShowsOneMoodAndTheDefaultForOneThatIsntThere) {
    ASSERT_TRUE(TableDataManager::Instance().Load(true));
    MainController::Instance()->SetMood(3311003);
    EXPECT_TRUE(Scenes::Find("3311003"));
    // 17 is no known mood, so SetMood has to fall back to 3311001 and also correct the stored
    // choice.
    UserData::SelectedMoodID = 17;
    MainController::Instance()->SetMood(17);
    EXPECT_FALSE(Scenes::Find("3311003"));
    EXPECT_TRUE(Scenes::Find("3311001"));
    EXPECT_EQ(UserData::SelectedMoodID, 3311001);
}

// Wherever it has been: whoever drags and flicks as fast as they can still sees where they are, by the island or the
// whale's face.
TEST_F(Island, CanAlwaysBeSeenFromTheFreeFlight) {
    const Camera& camera = *CameraManager::Instance().m_mainCamera;
    constexpr int Seen = 1 << Layers::Ground | 1 << Layers::Sights;
    // Casts up to 11 by 19 rays, at x 90 to 990 and y 96 to 1824 of a screen of 1080 by 1920. A
    // single hit within 500 is enough.
    const auto showsIsland = [&] {
        for (int x = 1; x < 12; ++x)
            for (int y = 1; y < 20; ++y)
                if (Physics::Raycast(camera.ScreenToRay({x * 90, y * 96}), 500, Seen)) return true;
        return false;
    };
    for (const char* start : {"InitCameraPosition", "NavStoreCameraPosition", "NavHatcheryCameraPosition"})
        for (const glm::vec2 way : {glm::vec2(900, 0), glm::vec2(-900, 0), glm::vec2(0, 900), glm::vec2(0, -900)}) {
            const auto& points = MainController::Instance()->m_cameraPositions;
            CameraManager::Instance().Init(points.find(start)->second.Get(), GameCamera3D::Mode::Local);
            // The camera is not put back between the six drags, so they add up and carry it as far
            // as it will go that way.
            for (int drag = 0; drag < 6; ++drag) {
                // The drag is centred on the screen: way (900, 0) runs from (90, 960) to (990,
                // 960).
                const glm::vec2 from = glm::vec2(540, 960) - way / 2.0f;
                Input::FeedTouch(1, Input::Touch::Phase::Began, from);
                Frames();
                for (int i = 1; i <= 4; ++i) {
                    Input::FeedTouch(1, Input::Touch::Phase::Moved, from + way * (static_cast<float>(i) / 4));
                    Frames();
                }
                Input::FeedTouch(1, Input::Touch::Phase::Ended, from + way);
                // The flight may go on after the finger lifts, so five more frames are looked at
                // one by one.
                for (int i = 0; i < 5; ++i) {
                    Frames();
                    EXPECT_TRUE(showsIsland()) << start << ' ' << way.x << ' ' << way.y << ' ' << drag;
                }
            }
        }
}

// At the end of its way in a wide window, which then becomes a narrow one.
TEST_F(Island, CanStillBeFlownOverInAWindowOfAnotherShape) {
    const SceneObject* eye = CameraManager::Instance().m_mainCamera->Owner();
    SceneObject* start = MainController::Instance()->m_cameraPositions["NavFountainshowCameraPosition"].Get();
    // Moves along y 540 in eleven steps: a way of 900 goes from x 510 to 1410. The frames after
    // the release let the flight settle before the next drag.
    const auto drag = [](float way) {
        Input::FeedTouch(1, Input::Touch::Phase::Began, {960 - way / 2, 540});
        for (int i = 0; i <= 10; ++i) {
            Frames();
            Input::FeedTouch(1, Input::Touch::Phase::Moved, {960 + way * (static_cast<float>(i) / 10 - 0.5f), 540});
        }
        Input::FeedTouch(1, Input::Touch::Phase::Ended, {960 + way / 2, 540});
        Frames(40);
    };
    Device::SetSize({1920, 1080});
    CameraManager::Instance().Init(start, GameCamera3D::Mode::Local);
    // Ten long drags in the same direction bring the camera to its limit.
    for (int i = 0; i < 10; ++i) drag(900);
    Device::SetSize({1080, 2400});
    Frames(60);
    // Taken after the new shape has had sixty frames to take effect, so that the distance below
    // comes from the drag back and not from the change of window.
    const glm::vec3 farOut = eye->Position();
    drag(-600);
    EXPECT_GT(glm::distance(eye->Position(), farOut), 1);
    // EXPECT_GT does not leave the test, so the size is put back even when the check fails. The
    // grid of rays in the free flight test is laid out for it.
    Device::SetSize({1080, 1920});
}

TEST_F(Island, TheSeaIsAlwaysHeardAndGullsNowAndThenAsEffects) {
    const auto* surf = Scenes::Find("Surf")->Get<SoundSource>();
    const auto* gulls = Scenes::Find("Gulls")->Get<SoundSource>();
    EXPECT_EQ(surf->Group(), "SFX");  // so the player's switch for effects silences them
    EXPECT_EQ(gulls->Group(), "SFX");
    int calls = 0;
    bool wasCalling = false;
    // Thirty frames count as one second, so this listens for five minutes.
    for (int second = 0; second < 300; ++second) {
        Frames(30);
        ASSERT_TRUE(surf->IsPlaying());
        // Counts a call when it starts: playing at two looks in a row is one call, and one that
        // begins and ends between two looks is missed.
        calls += gulls->IsPlaying() && !wasCalling;
        wasCalling = gulls->IsPlaying();
    }
    EXPECT_GE(calls, 5);
    EXPECT_LE(calls, 30);
}

TEST_F(Island, ItsLightStaysBehind) {
    // The light hangs from the camera, which outlasts the change of scene, so it has to be
    // switched off and will not vanish by itself.
    const SceneObject* light = CameraManager::Instance().m_mainCamera->Owner()->Find("Main");
    EXPECT_TRUE(light->IsActive());
    Scenes::Replace("Title");
    Frames(2);
    EXPECT_FALSE(light->IsActive());
}
}  // namespace
