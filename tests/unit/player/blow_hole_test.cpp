/*
 * Checks that blow hole charges build up over time to a limit and that each is paid out once.
 */
#include "player_test.h"

#include "player/blow_hole_interaction_reward_contoller.h"
#include "player/capability_rebuild.h"

namespace {
using BlowHoleTest = PlayerTest;

TEST_F(BlowHoleTest, PaysForEachCharge) {
    Settings("BlowHoleInteractionRewardLimitCount,2\nBlowHoleInteractionCooldown,10\n"
             "BlowHoleInteractionRewardDivider,4");
    UserData::CurrentBlowHoleInteractionRewardCount = 0;
    UserData::RegenPerGoldNotContainBuff = 1099;
    const Log::Capture quiet;
    auto& rewards = BlowHoleInteractionRewardContoller::Instance();
    rewards.Init();
    rewards.Init();  // another sign-in doesn't charge twice as fast
    int32_t& charges = UserData::CurrentBlowHoleInteractionRewardCount;
    // Each round lasts 101 * 0.1 = 10.1 seconds, just over the cooldown of 10. The fourth value
    // stays at the limit of 2.
    for (const int32_t expected : {0, 1, 2, 2}) {
        EXPECT_EQ(charges, expected);
        Frames(101, 0.1);
    }
    EXPECT_EQ(rewards.Get(), BigInt(250));
    EXPECT_EQ(rewards.Get(), BigInt(250));
    EXPECT_FALSE(rewards.Get());
    EXPECT_EQ(charges, 0);
    // The rate is static and would otherwise carry over into later tests.
    UserData::RegenPerGoldNotContainBuff = 0;
}
}  // namespace
