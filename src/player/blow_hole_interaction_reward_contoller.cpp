/*
 * Keeps a stock of tap rewards that a background routine refills up to a limit and Get spends one
 * at a time; both work on the same global count, and Init must run first to read the limits.
 */
#include "player/blow_hole_interaction_reward_contoller.h"

#include "common/tables/game_setting.h"
#include "data/signed_in.h"
#include "engine/log.h"
#include "player/capability_rebuild.h"

int32_t UserData::CurrentBlowHoleInteractionRewardCount = OfPlayer(CurrentBlowHoleInteractionRewardCount);

void BlowHoleInteractionRewardContoller::Init() {
    BlowHoleInteractionRewardLimitCount = GameSetting::Int("BlowHoleInteractionRewardLimitCount");
    BlowHoleInteractionCooldown = GameSetting::Int("BlowHoleInteractionCooldown");
    BlowHoleInteractionRewardDivider = GameSetting::Int("BlowHoleInteractionRewardDivider");
    // A second routine left running would refill the same count twice as fast.
    StopRoutines();  // of the player before
    StartRoutine(Charge());
}

Routine BlowHoleInteractionRewardContoller::Charge() {
    int32_t& count = UserData::CurrentBlowHoleInteractionRewardCount;
    for (;;) {
        co_await Until(
            [this] { return UserData::CurrentBlowHoleInteractionRewardCount < BlowHoleInteractionRewardLimitCount; });
        // The wait begins only once the count is below the limit, so a full stock saves up no time
        // towards the next charge.
        co_await Seconds(static_cast<float>(BlowHoleInteractionCooldown));
        count = std::min(count + 1, BlowHoleInteractionRewardLimitCount);
        Log::Warning("Interaction Reward Count - {}", count);
    }
}

std::optional<BigInt> BlowHoleInteractionRewardContoller::Get() {
    if (UserData::CurrentBlowHoleInteractionRewardCount <= 0) return {};
    --UserData::CurrentBlowHoleInteractionRewardCount;
    // The divider is 0 until Init has read it; at least 1 is used, so the division can't fail.
    return UserData::NormalizedRegenPerGoldNotContainBuff() / std::max(1, BlowHoleInteractionRewardDivider);
}
