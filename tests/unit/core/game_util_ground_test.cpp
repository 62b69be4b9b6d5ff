/*
 * Checks ground raycasts, path stepping and a ray-triangle test with plain coordinates that can be
 * worked out by hand. The fixture builds one solid box with a navigation mesh, which the raycast
 * and path tests share; the triangle test needs no world.
 */
#include "../engine/world_test.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"
#include "engine/world/ray.h"

namespace {
using testing::ElementsAre;
using testing::FloatNear;

// A square of ground, 20 metres each way, at a height of 1.
class GroundUtil : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        SceneObject* ground = SceneObject::Create("Ground");
        ground->SetLayer(3);
        // Half of the height of 2 lies above the origin, which puts the top at y = 1; the sides
        // end at 10 and -10.
        ground->Add<BoxCollider>()->SetSize({20, 2, 20});
        ground->Add<NavigationMesh>()->Build();
    }
    glm::vec3 position{0}, normal{0};
};

TEST_F(GroundUtil, FindsTheGroundUnderAPoint) {
    EXPECT_TRUE(GameUtil::RaycastPointAndNormal({3, 1.5f, 4}, position, normal, false, 1 << Layers::Ground));
    EXPECT_EQ(position, glm::vec3(3, 1, 4));
    // Beside it there is none, but the nearest walkable place has some.
    EXPECT_FALSE(GameUtil::RaycastPointAndNormal({30, 1, 0}, position, normal, false, 1 << Layers::Ground));
    // A miss still fills both outputs: the point raised by 2, from y = 1 to 3, and a normal
    // straight up.
    EXPECT_EQ(position, glm::vec3(30, 3, 0));
    EXPECT_EQ(normal, glm::vec3(0, 1, 0));
    EXPECT_TRUE(GameUtil::RaycastPointAndNormal({30, 1, 0}, position, normal, true, 1 << Layers::Ground));
    EXPECT_NEAR(position.x, 9.5f, 0.5f);
}

TEST_F(GroundUtil, AWalkHasAStepEveryHalfMetre) {
    SceneObject* walker = SceneObject::Create("Walker");
    walker->SetPosition({0, 1, 0});
    NavigationPath path;
    std::deque<glm::vec3> steps;
    ASSERT_TRUE(GameUtil::CalculatePath(path, {1.2f, 1, 0}, *walker, steps));
    std::vector<float> ways;
    for (const glm::vec3& step : steps) ways.push_back(step.x);
    // The target at 1.2 is no multiple of 0.5, and the last 0.2 gets no step of its own.
    EXPECT_THAT(ways, ElementsAre(FloatNear(0, 0.01f), FloatNear(0.5f, 0.01f), FloatNear(1, 0.01f)));
}

TEST(GameUtilIntersect, RayAndTriangle) {
    const auto hits = [](glm::vec3 origin, glm::vec3 direction) {
        // The triangle lies in the plane y = 0 and covers x + z up to 4, so (1, 1) is inside and
        // (3, 3), with a sum of 6, is not.
        return GameUtil::Intersect({origin, direction}, {0, 0, 0}, {4, 0, 0}, {0, 0, 4});
    };
    EXPECT_TRUE(hits({1, 2, 1}, {0, -1, 0}));
    EXPECT_TRUE(hits({0, 2, 0}, {0, -1, 0}));    // a corner
    EXPECT_FALSE(hits({3, 2, 3}, {0, -1, 0}));   // beside it
    EXPECT_FALSE(hits({1, -2, 1}, {0, -1, 0}));  // behind
    EXPECT_FALSE(hits({-1, 0, 1}, {1, 0, 0}));   // in its plane
}
}  // namespace
