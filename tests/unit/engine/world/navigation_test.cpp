/*
 * Builds a walkable mesh over box-shaped islands and checks the nearest points, the paths and the
 * walking agent that rest on it. The fixture makes the ground and builds once; tests then add or
 * destroy colliders and build again, since a path follows the last mesh taken up and not the
 * colliders themselves. A path that can't reach its goal comes back as partial, which is how the
 * tests tell whether a bridge or a wall has been noticed. World frames are needed where a build
 * runs on another thread and where an agent walks.
 */
#include "engine/world/navigation.h"

#include <gmock/gmock.h>

#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/world.h"
#include "engine/world/agent.h"
#include "engine/world/collider.h"
#include "engine/world/collision_mesh.h"
#include "engine/world/physics.h"

namespace {
constexpr int GroundLayer = 3, WallLayer = 5;

// Two islands, 20 metres each way, 4 metres of water between them.
class NavigationTest : public testing::Test {
protected:
    // The boxes are centred one metre down and two metres high, which puts the ground at y = 0.
    // West reaches from x = -22 to -2, East from 2 to 22, and both from z = -10 to 10.
    NavigationTest() {
        AddBox("West", {-12, -1, 0}, {20, 2, 20}, GroundLayer);
        AddBox("East", {12, -1, 0}, {20, 2, 20}, GroundLayer);
        mesh = SceneObject::Create("Ground")->Add<NavigationMesh>();
        // The layers go in as bit masks, ground first and obstacles second.
        mesh->SetLayers(1 << GroundLayer, 1 << WallLayer);
        mesh->Build();
    }

    static SceneObject* AddBox(const char* name, glm::vec3 position, glm::vec3 size, int layer) {
        SceneObject* object = SceneObject::Create(name);
        object->SetPosition(position);
        object->SetLayer(layer);
        object->Add<BoxCollider>()->SetSize(size);
        return object;
    }
    static float Length(const NavigationPath& path) {
        float length = 0;
        // Starting at the second corner gives 0 for a path with one corner or none.
        for (size_t i = 1; i < path.corners.size(); ++i) length += glm::distance(path.corners[i - 1], path.corners[i]);
        return length;
    }

    NavigationMesh* mesh;
    NavigationPath path;
};

TEST_F(NavigationTest, FindsTheNearestPointHoweverFar) {
    struct Case {
        glm::vec3 from, nearest;
    };
    // A point in the water goes to a shore, one far outside to the edge and one inside the ground
    // up to its top. {0, 0, 9} is equally far from both islands and is expected on the western
    // one.
    const Case cases[] = {{{-12, 2, 0}, {-12, 0, 0}},       {{0, 0, 9}, {-2, 0, 9}}, {{500, 40, 0}, {22, 0, 0}},
                          {{-12, 0, -3000}, {-12, 0, -10}}, {{1, 0, 0}, {2, 0, 0}},  {{-12, -1, 0}, {-12, 0, 0}}};
    for (const auto& [from, nearest] : cases) {
        const auto found = Navigation::Nearest(from);
        ASSERT_TRUE(found);
        EXPECT_LT(glm::distance(*found, nearest), 0.6f)
            << from.x << " " << from.z << ": " << found->x << " " << found->y << " " << found->z;
    }
}

TEST_F(NavigationTest, WalksOnTheOldGroundUntilAnotherThreadHasMadeTheNew) {
    const uint32_t version = Navigation::Version();
    AddBox("Bridge", {0, -1, 0}, {8, 2, 4}, GroundLayer);
    mesh->BuildLater();
    EXPECT_TRUE(mesh->IsBuilding());
    // The bridge stands already, but the old mesh still answers, so the way ends at the shore. The
    // new mesh is taken up while the world runs its frames, hence the loop below.
    ASSERT_TRUE(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, path));
    EXPECT_EQ(path.status, NavigationPath::Status::Partial);
    while (mesh->IsBuilding()) World::Frame(0.01);
    ASSERT_TRUE(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, path));
    EXPECT_EQ(path.status, NavigationPath::Status::Complete);
    EXPECT_NE(Navigation::Version(), version);

    // What is asked for later counts.
    SceneObject* wall = AddBox("Wall", {0, 0, 0}, {1, 4, 30}, WallLayer);
    // This build may still see the wall, which cuts the bridge across its whole width. The wall
    // goes before the second build, and the frames that follow give the earlier result time to
    // arrive: were it taken up, the path would be partial again.
    mesh->BuildLater();
    wall->DestroyNow();
    mesh->Build();
    for (int i = 0; i < 5; ++i) World::Frame(0.01);
    ASSERT_TRUE(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, path));
    EXPECT_EQ(path.status, NavigationPath::Status::Complete);
}

TEST_F(NavigationTest, AWayEndsAtTheShoreUntilThereIsABridge) {
    ASSERT_TRUE(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, path));
    EXPECT_EQ(path.status, NavigationPath::Status::Partial);
    EXPECT_NEAR(path.corners.back().x, -2, 0.6f);

    const uint32_t before = Navigation::Version();
    SceneObject* bridge = AddBox("Bridge", {0, -1, 8}, {6, 2, 2}, GroundLayer);
    ASSERT_TRUE(mesh->Build());
    EXPECT_NE(Navigation::Version(), before);
    ASSERT_TRUE(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, path));
    EXPECT_EQ(path.status, NavigationPath::Status::Complete);
    // Straight on it would be 30 metres. By way of the bridge, whose near edge is at z = 7, it is
    // about 14.8 to the shore, 4 across and 14.8 again: some 33.5.
    EXPECT_GT(Length(path), 32);
    EXPECT_LT(Length(path), 36);

    bridge->DestroyNow();
    mesh->Build();
    Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, path);
    EXPECT_EQ(path.status, NavigationPath::Status::Partial);
}

TEST_F(NavigationTest, WallsStandInTheWayAndAreNoGround) {
    AddBox("Wall", {-12, 1, 0}, {1, 2, 12}, WallLayer);
    mesh->Build();
    ASSERT_TRUE(Navigation::FindPath({-18, 0, 0}, {-6, 0, 0}, path));
    EXPECT_EQ(path.status, NavigationPath::Status::Complete);
    // The wall ends at z = 6 and -6, so the way is twice the diagonal of 6 by 6, about 17.
    EXPECT_GT(Length(path), 16);  // around its end; straight on it would be 12
    // The point asked for is on top of the wall, yet the answer is down on the ground.
    EXPECT_LT(Navigation::Nearest({-12, 2, 0})->y, 0.3f);
}

TEST_F(NavigationTest, SteppingStonesAreWalkedOverAndTablesAreNot) {
    // A plate without thickness, 2 metres wide and 12 long, moved to two heights. At 0.1 the way
    // leads straight over it, 12 metres. At 0.8 it leads round an end: twice the diagonal of 5 by
    // 6 and 2 metres along the edge, about 17.6.
    const auto top =
        std::make_shared<CollisionMesh>(std::vector<glm::vec3>{{-1, 0, -6}, {-1, 0, 6}, {1, 0, 6}, {1, 0, -6}},
                                        std::vector<uint32_t>{0, 1, 2, 0, 2, 3});
    SceneObject* thing = SceneObject::Create("Thing");
    thing->SetLayer(WallLayer);
    thing->Add<MeshCollider>()->SetMesh(top);
    for (const auto& [height, length] : {std::pair(0.1f, 12.0f), std::pair(0.8f, 17.0f)}) {
        thing->SetPosition({-12, height, 0});
        Physics::Refresh();
        mesh->Build();
        ASSERT_TRUE(Navigation::FindPath({-18, 0, 0}, {-6, 0, 0}, path));
        EXPECT_NEAR(Length(path), length, 1) << height;
    }
}

// Posts that stand about at random leave all the ground between them, and straight ways.
TEST_F(NavigationTest, HasNoHolesBesideSmallThings) {
    for (uint64_t seed = 1; seed <= 12; ++seed) {
        Random::Seed(seed);
        std::vector<Ref<SceneObject>> posts;
        for (int i = 0; i < 25; ++i) {
            const glm::vec3 place{Random::Between(-21.0f, -3.0f), 1, Random::Between(-9.0f, 9.0f)};
            posts.emplace_back(AddBox("Post", place, {0.3f, 2, 0.3f}, WallLayer));
        }
        mesh->Build();
        // The posts' centres are at y = 1, so the place is lifted by one metre and the distance is
        // measured on the level. Free means no post within a metre.
        const auto isFree = [&](const glm::vec3& place) {
            return std::ranges::none_of(posts, [&](const auto& post) {
                return glm::distance(post->Position(), place + glm::vec3(0, 1, 0)) < 1;
            });
        };
        for (float x = -21; x < -3; x += 0.5f)
            for (float z = -9; z < 9; z += 0.5f) {
                const glm::vec3 place(x, 0, z), step(0.6f, 0, 0.4f);
                if (!isFree(place)) continue;
                EXPECT_LT(glm::distance(*Navigation::Nearest(place), place), 0.2f)
                    << "seed " << seed << ": " << x << ' ' << z;
                // Two steps add 1.2 to x and 0.8 to z, so starts near the far edges are left out.
                // They have had their check for holes by then. The straight way is 1.44 metres
                // long, and 1.7 leaves room for a slight bend but not for a detour.
                if (x > -5 || z > 8 || !isFree(place + step) || !isFree(place + step * 2.0f)) continue;
                ASSERT_TRUE(Navigation::FindPath(place, place + step * 2.0f, path));
                EXPECT_LT(Length(path), 1.7f) << "seed " << seed << " from " << x << ' ' << z;
            }
        // The next seed sets up its own posts on the same island, so these must be gone before it
        // builds.
        for (const auto& post : posts) post->DestroyNow();
    }
}

TEST_F(NavigationTest, MirroredGroundIsWalkedOnFromAbove) {
    const auto shape =
        std::make_shared<CollisionMesh>(std::vector<glm::vec3>{{40, 3, 0}, {40, 3, 10}, {50, 3, 10}, {50, 3, 0}},
                                        std::vector<uint32_t>{0, 2, 1, 0, 3, 2});
    // A scale of -1 moves the raft to the other side and turns the winding of its triangles round.
    // Without it as ground, the nearest point would be on an island at y = 0.
    for (const float side : {1.0f, -1.0f}) {
        SceneObject* raft = SceneObject::Create("Raft");
        raft->SetLayer(GroundLayer);
        raft->SetLocalScale({side, 1, 1});
        raft->Add<MeshCollider>()->SetMesh(shape);
        mesh->Build();
        EXPECT_NEAR(Navigation::Nearest({side * 45, 3, 5})->y, 3, 0.3f) << side;
    }
}

TEST_F(NavigationTest, WithoutGroundThereIsNoWay) {
    mesh->SetEnabled(false);
    EXPECT_FALSE(Navigation::Nearest({0, 0, 0}));
    EXPECT_FALSE(Navigation::FindPath({-15, 0, 0}, {15, 0, 0}, path));
    // The path is marked even when the search fails, so nothing of an earlier result can pass for
    // an answer.
    EXPECT_EQ(path.status, NavigationPath::Status::Invalid);
}

TEST_F(NavigationTest, AWalkerTakesItsTimeAndFindsNewWays) {
    SceneObject* resident = SceneObject::Create("Resident");
    auto* agent = resident->Add<Agent>();
    ASSERT_TRUE(agent->Warp({-15, 3, 0}));
    EXPECT_NEAR(resident->Position().y, 0, 0.3f);
    int arrivals = 0;
    agent->SetArrived([&] { ++arrivals; });
    agent->SetSpeed(2);

    EXPECT_EQ(agent->WalkTo({-5, 0, 0}), NavigationPath::Status::Complete);
    const auto walk = [&](float seconds) {
        for (int i = 0; i < static_cast<int>(std::lround(seconds * 30)); ++i) World::Frame(1.0 / 30);
    };
    // At 2 metres a second this makes 5 metres, from -15 to -10. The next 3 seconds are half a
    // second more than the rest of the way takes, and the arrival is still told once.
    walk(2.5f);
    EXPECT_NEAR(resident->Position().x, -10, 0.3f);
    EXPECT_GT(resident->Forward().x, 0.99f);
    EXPECT_EQ(arrivals, 0);
    walk(3);
    EXPECT_NEAR(resident->Position().x, -5, 0.2f);
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(agent->IsWalking());

    EXPECT_EQ(agent->WalkTo({12, 0, 0}), NavigationPath::Status::Partial);
    // One metre on, at about x = -4, the walker hasn't reached the shore yet. After the new build
    // it goes on to the far island without another `WalkTo`: 16 metres, for which 10 seconds
    // suffice.
    walk(0.5f);
    AddBox("Bridge", {0, -1, 0}, {6, 2, 2}, GroundLayer);
    mesh->Build();
    walk(10);
    EXPECT_NEAR(resident->Position().x, 12, 0.2f);
    EXPECT_EQ(arrivals, 2);
}
}  // namespace
