/*
 * Puts points through a Camera that stands at z = -10 and looks along +z, on a screen taken to be
 * 1080 by 1920. The fixture builds the camera's object anew for each test, and the tests send
 * points to the screen and back or ask where the eye is. Screen y grows upwards, and the z of a
 * screen place is the depth in front of the eye.
 */
#include "engine/picture/camera.h"

#include <gtest/gtest.h>

#include "engine/picture/device.h"
#include "engine/picture/sea.h"
#include "engine/scene.h"
#include "engine/world/ray.h"

namespace {
class CameraTest : public testing::Test {
protected:
    CameraTest() {
        SceneObject* eye = SceneObject::Create("Eye");
        eye->SetLocalPosition({5, 2, -10});
        camera = eye->Add<Camera>();
    }
    Camera* camera;
};

TEST_F(CameraTest, SeesTheWorldTheRightWayRound) {
    const glm::vec3 ahead = camera->WorldToScreen({5, 2, 0});
    EXPECT_NEAR(ahead.x, 540, 0.01);
    EXPECT_NEAR(ahead.y, 960, 0.01);
    EXPECT_NEAR(ahead.z, 10, 0.001);
    EXPECT_GT(camera->WorldToScreen({6, 2, 0}).x, 540);
    EXPECT_GT(camera->WorldToScreen({5, 3, 0}).y, 960);
    // A point behind the eye still gets a result, and its negative z is the sign of it.
    EXPECT_LT(camera->WorldToScreen({5, 2, -20}).z, 0);
}

TEST_F(CameraTest, ScreenPlacesLeadBackToTheWorld) {
    camera->Owner()->LookAt({0, 0, 3});
    for (const glm::vec3 point : {glm::vec3(0, 0, 3), glm::vec3(-2, 1, 8), glm::vec3(4, -3, 20)}) {
        const glm::vec3 seen = camera->WorldToScreen(point);
        EXPECT_LT(glm::distance(camera->ScreenToWorld(seen), point), 1e-3f);
        const Ray ray = camera->ScreenToRay(seen);
        // The point is dropped onto the ray, so the check measures how far the ray passes from it.
        const float along = glm::dot(point - ray.origin, ray.direction);
        EXPECT_LT(glm::distance(ray.At(along), point), 1e-3f);
    }
}

TEST_F(CameraTest, AShiftedPictureStandsHigherAndIsTouchedWhereItStands) {
    camera->SetShift(0.1f);
    const glm::vec3 middle = camera->WorldToScreen({5, 2, 10}), corner = camera->WorldToScreen({7, -1, 30});
    // The shift is a share of the screen's height: 0.1 * 1920 = 192 above the middle.
    EXPECT_NEAR(middle.y, 960 + 192, 0.01);
    EXPECT_LT(glm::distance(camera->ScreenToWorld(middle), {5, 2, 10}), 1e-3f);
    EXPECT_LT(glm::distance(camera->ScreenToWorld(corner), {7, -1, 30}), 1e-3f);
}

TEST_F(CameraTest, SeesNoLessFromSideToSideOnALongerScreen) {
    const float side = camera->WorldToScreen({6, 2, 0}).x;
    Device::SetSize({1080, 2400});
    EXPECT_NEAR(camera->WorldToScreen({6, 2, 0}).x, side, 0.01);
}

TEST_F(CameraTest, NeverDivesBelowTheSea) {
    camera->Owner()->SetLocalPosition({0, -30, 0});
    EXPECT_EQ(camera->Eye().y, -30);
    SceneObject::Create("Sea")->Add<Sea>();
    // With a sea in the world Eye() no longer follows its object down, and a point at height 0 is
    // seen below the middle.
    EXPECT_GT(camera->Eye().y, 0.5f);
    EXPECT_LT(camera->WorldToScreen({0, 0, 10}).y, 960);
}

TEST_F(CameraTest, TheLastOneSwitchedOnIsTheMainOne) {
    Camera* second = SceneObject::Create("Second")->Add<Camera>();
    EXPECT_EQ(Camera::Main(), second);
    second->Owner()->SetActive(false);
    EXPECT_EQ(Camera::Main(), camera);
}
}  // namespace
