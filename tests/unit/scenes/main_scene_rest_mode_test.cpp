/*
 * Flies the camera of the authored main scene to a place before the whale's face, where the scene
 * goes to rest: the screens and bubbles fade and the view turns to the whale's eye. The tests move
 * the camera's object by hand, let frames run and compare opacity and direction. They also check
 * what must prevent or end the rest, and that leaving it brings the first view back.
 */
#include "scenes/main_scene_rest_mode.h"

#include "../engine/world_test.h"
#include "core/camera_manager.h"
#include "engine/interface/opacity_group.h"
#include "engine/world/collider.h"
#include "net/server_sync_time.h"
#include "player/offline_manager.h"
#include "player/user_guides.h"
#include "scenes/main_controller.h"
#include "ui/ui_manager.h"

namespace {
// Two places for the camera: at the first the rest begins, at the second it ends.
constexpr glm::vec3 BeforeTheFace{-26, 24, 64}, Outside{-20, 45, 90};

// The main scene as it is authored, with the camera in free flight.
class MainSceneRestModeTest : public WorldTest {
protected:
    // The rotation is kept before the first flight, since Turned measures against it.
    void SetUp() override {
        WorldTest::SetUp();
        Scenes::Load("Main");
        Frames(10);
        m_eye = CameraManager::Instance().m_worldCamera->Owner();
        m_home = m_eye->Rotation();
    }

    // Puts the camera there at once and then runs 30 frames for each second, so 4 seconds are 120
    // frames. The rotation isn't touched, so whatever turns the view is the scene's own doing.
    void FlyTo(const glm::vec3& place, float seconds) {
        m_eye->SetPosition(place);
        Frames(static_cast<int>(seconds * 30));
    }
    // Uses one of the controller's named positions and returns it, so that a test can compare the
    // view with it.
    static const SceneObject* JumpTo(const char* name) {
        SceneObject* place = &*MainController::Instance()->m_cameraPositions[name];
        CameraManager::Instance().Init(place, GameCamera3D::Mode::Local);
        return place;
    }
    // 1: it looks straight there.
    float LooksAt(const char* thing) const {
        // The cosine of the angle between the view and the way to the thing: 0.9999 allows about
        // 0.8 degrees, 0.999 about 2.6.
        return glm::dot(m_eye->Forward(), glm::normalize(Scenes::Find(thing)->Position() - m_eye->Position()));
    }
    // The angle of the one rotation that leads from the first view to the present one, whatever
    // its axis.
    float Turned() const { return glm::degrees(glm::angle(m_eye->Rotation() * glm::inverse(m_home))); }
    static float Screens() { return UIManager::Instance().Get<OpacityGroup>()->Opacity(); }
    static bool HasBubbles() { return MainController::Instance()->WorldSpaceCanvas()->IsActive(); }

    Ref<SceneObject> m_eye;
    glm::quat m_home{1, 0, 0, 0};
};

TEST_F(MainSceneRestModeTest, LooksIntoTheWhalesEyeAndLeavesAsItCame) {
    FlyTo(BeforeTheFace, 1);
    EXPECT_EQ(Screens(), 0);
    EXPECT_FALSE(HasBubbles());
    // The same place again, so only time passes: the fade is done after one second, the turn gets
    // four in all.
    FlyTo(BeforeTheFace, 3);
    EXPECT_GT(LooksAt("WhaleEye"), 0.9999f);
    EXPECT_GT(Turned(), 3);

    // Out, in again before it has turned back, and out for good.
    FlyTo(Outside, 1);
    EXPECT_EQ(Screens(), 1);
    EXPECT_TRUE(HasBubbles());
    // This second rest begins with the view half turned. It must not take that for the view to go
    // back to, or the last check would find more than 0.1 degrees left.
    FlyTo(BeforeTheFace, 1);
    FlyTo(Outside, 4);
    EXPECT_LT(Turned(), 0.1f);
}

TEST_F(MainSceneRestModeTest, LeavesPhotoModeItsShutter) {
    UIManager::Instance().ShowUI("UICamera");
    MainController::Instance()->SetSurroundings(false);
    // The same place and second that fade the screens in the test above must leave them alone
    // here.
    FlyTo(BeforeTheFace, 1);
    EXPECT_EQ(Screens(), 1);
}

TEST_F(MainSceneRestModeTest, MindsTheCameraAlone) {
    SceneObject* gull = SceneObject::Create("Gull");
    // Another collider at the very place where the camera would start the rest.
    gull->Add<SphereCollider>();
    gull->SetPosition(BeforeTheFace);
    Frames(20);
    EXPECT_EQ(Screens(), 1);
    EXPECT_TRUE(HasBubbles());
}

TEST_F(MainSceneRestModeTest, GivesWayToWhateverElseTakesTheCamera) {
    FlyTo(BeforeTheFace, 4);
    // A jump: the view is that of the new place.
    const SceneObject* place = JumpTo("NavStoreCameraPosition");
    Frames(120);
    EXPECT_EQ(Screens(), 1);
    EXPECT_TRUE(HasBubbles());
    // A quaternion and its negative are the same rotation, hence the absolute value.
    EXPECT_GT(std::abs(glm::dot(m_eye->Rotation(), place->LocalRotation())), 0.99999f);

    // A close look at something, which has no use for bubbles.
    JumpTo("InitCameraPosition");
    FlyTo(BeforeTheFace, 4);
    CameraManager::Instance().m_worldCamera->OnFocusing(Scenes::Find("Statue"), 4, 8);
    Frames(120);
    EXPECT_EQ(Screens(), 1);
    EXPECT_FALSE(HasBubbles());
    EXPECT_GT(LooksAt("Statue"), 0.999f);
}

// Rest and idle mode fade the same screens and may overlap. Each is ended once while the other
// goes on, and the screens may return only when both are over.
TEST_F(MainSceneRestModeTest, SharesTheFadedScreensWithIdleMode) {
    UserData::CompetedTutorial = true;
    FlyTo(BeforeTheFace, 1);
    OfflineManager::Instance().SetOfflineMode();
    Frames(20);
    OfflineManager::Instance().SetOnlineMode(Now());
    Frames(20);
    EXPECT_EQ(Screens(), 0) << "it still rests";

    OfflineManager::Instance().SetOfflineMode();
    FlyTo(Outside, 1);
    EXPECT_EQ(Screens(), 0) << "it is still idle";
    OfflineManager::Instance().SetOnlineMode(Now());
    Frames(20);
    EXPECT_EQ(Screens(), 1);
}

// Or nobody would ever see it.
TEST_F(MainSceneRestModeTest, EndsForADialog) {
    // Four seconds let the rest set in fully. The camera then stays where it is, so only the
    // dialog can bring the screens back.
    FlyTo(BeforeTheFace, 4);
    UIManager::Instance().AskToQuit();
    Frames(20);
    EXPECT_EQ(Screens(), 1);
}
}  // namespace
