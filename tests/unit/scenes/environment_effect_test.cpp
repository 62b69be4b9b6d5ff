/*
 * Checks how the effect in the air of the main scene moves on with the clock. The table gives a
 * stored effect and its due time; Begin and Rotate run at ten o'clock, and Rotate again ten
 * minutes later.
 */
#include "player/user_mood.h"
#include "scenes/environment_effect.h"

#include "../player/player_test.h"

using EnvironmentEffectTest = PlayerTest;

TEST_F(EnvironmentEffectTest, EachHasTenMinutesAndComesBackAfterTheLast) {
    Scenes::Load("Main");
    Frames(3);
    EnvironmentEffect& air = EnvironmentEffect::Instance();
    const DateTime longAgo = DateTime::FromDate(2025, 1, 1);
    // At 10:00 a due time of 9:00 has passed, so 3 becomes 4, and ten minutes later wraps to 0. A
    // due time of 10:08 has not, so 3 stays until the second round.
    const struct {
        const char* who;
        DateTime joined, next;
        int32_t before, after, afterTenMinutes;
    } cases[] = {
        {"a new player", Today(9, 55), DateTime::Min(), 0, 0, 1},
        {"a new player whose effect is over", Today(9, 55), Today(9, 59), 3, 0, 1},
        {"one who comes back in time", longAgo, Today(10, 8), 3, 3, 4},
        {"one who comes back late", longAgo, Today(9), 3, 4, 0},
        {"one at the last effect", longAgo, Today(9), 4, 0, 1},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.who);
        SetNow(Today(10));
        UserData::RegDate = each.joined;
        UserData::NextUpdateEnvironmentDate = each.next;
        UserData::CurrentEnvironment = each.before;
        air.Begin();
        air.Rotate();
        EXPECT_EQ(UserData::CurrentEnvironment, each.after);
        SetNow(Today(10, 10));
        air.Rotate();
        // A second call at the same minute must change nothing.
        air.Rotate();
        EXPECT_EQ(UserData::CurrentEnvironment, each.afterTenMinutes);
    }
    EXPECT_TRUE(Scenes::Find("Particle-FX_EN_Sakura"));
    EXPECT_FALSE(Scenes::Find("Particle-FX_EN_Dandelion")) << "the one before has gone";
}
