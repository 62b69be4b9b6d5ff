#include "common/population_price.h"

#include <algorithm>

#include "common/tables/game_setting.h"

BigInt PopulationUnlockCost(int32_t unlockStack) {
    const BigInt base = GameSetting::Amount("DefaultPopulationUnlockCost");
    // It grows by whole times: 150 % more often is as much each time.
    const auto factor = static_cast<int32_t>(GameSetting::Float("PopulationUnlockRatio") / 100);
    return BigInt::Power(factor, static_cast<uint32_t>(std::max(unlockStack, 0))) * base;
}
