/*
 * Watches the pets of a bowl over many frames: fish on a shared path, a marimo that goes up and
 * down, and a snail on the ground. Each test adds its pets through the common fixture, lets frames
 * pass in small portions and looks at the positions in between.
 */
#include "aquarium_test.h"

namespace {
class AquaPetsTest : public AquariumTest {
protected:
    static constexpr float Radius = 0.5f;
    static float FromMiddle(const glm::vec3& place) { return std::hypot(place.x, place.z); }
};

TEST_F(AquaPetsTest, SwimmersOfOnePathKeepTheirDistance) {
    const SceneObject* pets[]{AddPet(Fish), AddPet(Fish), AddPet(Fish)};
    // 1800 frames in all, looked at every 30.
    for (int i = 0; i < 60; ++i) {
        Frames(30);
        for (const SceneObject* one : pets)
            for (const SceneObject* other : pets)
                if (one != other) EXPECT_GT(glm::distance(one->Position(), other->Position()), 0.1f);
    }
}

TEST_F(AquaPetsTest, AMarimoRisesAndSinksOnTheSpot) {
    const SceneObject* marimo = AddPet(Marimo);
    const glm::vec3 home = marimo->LocalPosition();
    EXPECT_LE(home.y, 0);
    EXPECT_GE(home.y, -0.25f);
    EXPECT_LT(std::max(std::abs(home.x), std::abs(home.z)), Radius / 2 + 0.001f);
    int rises = 0;
    bool isUp = false;
    for (int i = 0; i < 240; ++i) {
        Frames(30);
        const glm::vec3 at = marimo->LocalPosition();
        EXPECT_EQ(glm::vec2(at.x, at.z), glm::vec2(home.x, home.z));
        // Up begins above 0.39 and ends only close to the start, so trembling around one height
        // isn't counted as several rises. From a start at -0.2 it is up at 0.4, still up at 0, and
        // down again at -0.19. The new value is worked out from the old isUp before the exchange.
        const bool wasUp = std::exchange(isUp, at.y > 0.39f || (isUp && at.y > home.y + 0.01f));
        if (isUp && !wasUp) ++rises;
    }
    EXPECT_GE(rises, 2);
}

TEST_F(AquaPetsTest, ASnailWalksOverTheGroundAndRests) {
    const SceneObject* snail = AddPet(Snail);
    int steps = 0, rests = 0;
    glm::vec3 before = snail->Position();
    for (int i = 0; i < 200; ++i) {
        Frames(5);
        const glm::vec3 at = snail->Position();
        EXPECT_NEAR(at.y, 0, 0.001f);
        EXPECT_LT(FromMiddle(at), Radius * 1.25f);
        // A rest is five frames without the slightest change.
        ++(at == before ? rests : steps);
        before = at;
    }
    EXPECT_GT(steps, rests);
    EXPECT_GT(rests, 10);
}

TEST_F(AquaPetsTest, ASnailWithoutGroundStandsStill) {
    // Taken away before the snail comes, so it never has ground to walk on.
    Agent().Owner()->Need("Ground").SetActive(false);
    const SceneObject* snail = AddPet(Snail);
    const glm::vec3 place = snail->Position();
    Frames(60);
    EXPECT_EQ(snail->Position(), place);
}
}  // namespace
