#pragma once

#include "common/big_int.h"

struct DSNpc;
struct DSNpc_Replacement;
struct DSNpc_Setting;

// What a kind of helper costs at a level. Game and server count by the same.
struct NpcPrices {
    NpcPrices() = default;
    NpcPrices(const DSNpc& kind, int32_t level);

    const DSNpc_Setting* m_setting = nullptr;  // of this level, or the last one; null for a kind without levels
    int32_t m_maxCount = 0;                    // how many there may be
    int32_t m_increaseCountRequiredItemID = 0, m_increaseCountRequiredValue = 0;  // the price of one more
    int32_t m_nextLevelRequiredItemID = 0, m_nextLevelRequiredValue = 0;          // 0 at the top
    int32_t m_maxRequiredValue = 0;                                               // of all levels that are left
};

// How much of a growth item its kind of helper can still make use of. Level 0: the player has none of them yet.
BigInt GrowthLeft(const DSNpc_Replacement& growth, int32_t level);
// What is too much of so many more of it, and gets exchanged.
BigInt GrowthSurplus(const DSNpc_Replacement& growth, int32_t level, const BigInt& before, const BigInt& count);
