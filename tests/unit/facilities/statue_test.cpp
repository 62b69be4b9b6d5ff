/*
 * Tests where the player can put the statue, how a finger finds it, how it gets past obstacles,
 * and that its place outlasts a change of scene. MoveTo answers whether there is room, MoveAlong
 * pushes the statue a step in a direction. The place is kept in a pref, from which both the island
 * and the view from the sea set up their statue.
 */
#include "facilities/statue.h"

#include "../ui/screen_test.h"
#include "common/account/new_account.h"
#include "data/user_prefs.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "facilities/facilities_base.h"
#include "player/user_data.h"

namespace {
// The form of the stored pref, so that a test can write a place without going through MoveTo.
struct StoredPlace {
    glm::vec3 place{0};
    FIELDS(place)
};

class StatueTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        Scenes::Load("Main");
        Pass(0.5f);
        m_home = Present().Owner()->Position();
    }
    // Searched for at each call, because tests load the scene again and the statue is then another
    // object.
    static Statue& Present() { return *Ref(Scenes::FindFirst<Statue>()); }
    // The home is the origin of the statue's parent, so the local position is the way from there.
    static float FromHome() { return glm::length(Present().Owner()->LocalPosition()); }

    glm::vec3 m_home{0};
};

TEST_F(StatueTest, StandsWhereThereIsRoomForIt) {
    // Puts the statue back home after each try, so that no try depends on the one before.
    const auto mayStandAt = [this](float x, float z) {
        const bool may = Present().MoveTo({x, m_home.y, z});
        EXPECT_TRUE(Present().MoveTo(m_home));
        return may;
    };
    EXPECT_TRUE(mayStandAt(m_home.x + 1, m_home.z));
    EXPECT_TRUE(mayStandAt(1, 4)) << "on the lane";

    struct Place {
        const char* what;
        float x, z;
    };
    constexpr Place Places[]{{"the whale's brow", 0, 75}, {"the sea", 200, 15},    {"a cottage", -4.3f, 7},
                             {"a bench", -2, 8.5f},       {"a palm", 5.9f, 16.4f}, {"the pond", 2.75f, 12.2f},
                             {"a slope", -0.5f, -22}};
    for (const Place& each : Places) EXPECT_FALSE(mayStandAt(each.x, each.z)) << each.what;
    for (const FacilitiesBase* each : Scenes::FindAll<FacilitiesBase>()) {
        const glm::vec3 plot = each->Owner()->Position();
        // Each building keeps its plot free, in the middle and 2 units beside it.
        for (const float aside : {0.0f, 2.0f})
            EXPECT_FALSE(mayStandAt(plot.x + aside, plot.z)) << each->Owner()->Name();
    }
}

TEST_F(StatueTest, AFingerReachesWhatStandsBehindIt) {
    // The ray starts 3 units in front of the statue and is 6 long, so it ends 3 units behind it.
    // What is hit may be any part below the statue.
    const auto isTouched = [this](float aside, float height) {
        const auto hit = Physics::Raycast({m_home + glm::vec3(aside, height, 3), {0, 0, -1}}, 6);
        return hit && hit->collider->Owner()->IsBelow(Present().Owner());
    };
    EXPECT_TRUE(isTouched(0, 1.5f));
    EXPECT_TRUE(isTouched(0.9f, 0.2f)) << "its pool";
    EXPECT_FALSE(isTouched(0.9f, 1.5f)) << "beside it";
}

TEST_F(StatueTest, GetsPastWhatIsInItsWay) {
    // Pushes straight on, with obstacles on the line. The statue has to end up behind them in both
    // directions and not stop at the first.
    for (int step = 0; step < 60; ++step) Present().MoveAlong({0, 0, -1});
    EXPECT_LT(Present().Owner()->Position().z, -15) << "beyond the sunny square";
    for (int step = 0; step < 60; ++step) Present().MoveAlong({0, 0, 1});
    EXPECT_GT(Present().Owner()->Position().z, 10);
}

TEST_F(StatueTest, IsFoundWhereThePlayerHasPutItOnTheIslandAndAtSea) {
    ASSERT_TRUE(Present().MoveTo(m_home + glm::vec3(1, 0, 0)));
    // Compared by local position, since that is what both scenes have in common.
    const glm::vec3 place = Present().Owner()->LocalPosition();
    const auto atSea = [] {
        Scenes::Load("Landscape");
        Pass(0.2f);
        return Scenes::FindFirst<DistantStatue>()->Owner()->LocalPosition();
    };
    EXPECT_LT(glm::distance(atSea(), place), 0.01f);
    Scenes::Load("Main");
    Pass(0.5f);
    EXPECT_LT(glm::distance(Present().Owner()->LocalPosition(), place), 0.01f);

    // Where it could be put once, a shop will be built.
    UserPrefs::SavePref("Statue", StoredPlace{glm::vec3(4.6f, 0, -6.8f)}, 1);
    // The stored place is judged on loading. There is no room at it any more, so the statue stands
    // exactly at home, and the one seen from the sea has to agree.
    Scenes::Load("Main");
    Pass(0.5f);
    EXPECT_EQ(FromHome(), 0);
    EXPECT_EQ(glm::length(atSea()), 0);
}
}  // namespace
