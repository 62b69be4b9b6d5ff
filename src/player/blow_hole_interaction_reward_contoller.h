#pragma once

#include "common/big_int.h"
#include "core/mono_singleton.h"

// The gold that taps on the blowhole pay. Each costs a charge, and charges come back one by one while the game runs.
class BlowHoleInteractionRewardContoller : public MonoSingletonDontDestroy<BlowHoleInteractionRewardContoller> {
public:
    int32_t BlowHoleInteractionRewardLimitCount = 0;
    int32_t BlowHoleInteractionCooldown = 0;  // seconds for a charge
    int32_t BlowHoleInteractionRewardDivider = 0;

    // Reads its settings, and begins to charge.
    void Init();
    // Spends a charge for the gold. None, when there is no charge.
    std::optional<BigInt> Get();

private:
    Routine Charge();
};

namespace UserData {
extern int32_t CurrentBlowHoleInteractionRewardCount;
}
