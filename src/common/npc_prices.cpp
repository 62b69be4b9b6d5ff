/*
 * Sums up the setting rows of a kind for one level, and reckons from that how much growth is still
 * of use. Rows below the level raise the count; its own row and those above are still to pay.
 * GrowthSurplus builds on GrowthLeft, which builds on the constructor's sum.
 */
#include "common/npc_prices.h"

#include <algorithm>

#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"

NpcPrices::NpcPrices(const DSNpc& kind, int32_t level)
    : m_maxCount(1), m_increaseCountRequiredItemID(kind.InitRequiredItemID),
      m_increaseCountRequiredValue(kind.InitRequiredValue) {
    const auto settings = RowsOf<DSNpc_Setting>(kind.Type);
    const DSNpc_Setting* lastIncrease = nullptr;
    for (const DSNpc_Setting& setting : settings) {
        if (setting.Level < level)
            m_maxCount += setting.IncreaseMaxCount;
        else
            m_maxRequiredValue += setting.NextLevelRequiredValue;
        // The first such row sets the price: at level 3 a raise in row 2 goes before one in row 3.
        // Without any, the initial price stays.
        if (!lastIncrease && setting.Level >= level - 1 && setting.IncreaseMaxCount != 0) lastIncrease = &setting;
    }
    if (lastIncrease) {
        m_increaseCountRequiredItemID = lastIncrease->IncreaseCountRequiredItemID;
        m_increaseCountRequiredValue = lastIncrease->IncreaseCountRequiredValue;
    }
    m_setting = settings.AtLevel(level);
    if (m_setting) {
        m_nextLevelRequiredItemID = m_setting->NextLevelRequiredItemID;
        m_nextLevelRequiredValue = m_setting->NextLevelRequiredValue;
    } else if (!settings.empty()) {
        m_setting = &settings.back();
    }
}

BigInt GrowthLeft(const DSNpc_Replacement& growth, int32_t level) {
    const DSNpc* kind = RowOf<DSNpc>(growth.NpcID);
    if (!kind) return 0;
    const bool buysTheFirst = level == 0 && kind->InitRequiredItemID == growth.Key();
    return NpcPrices(*kind, level).m_maxRequiredValue + BigInt(buysTheFirst ? kind->InitRequiredValue : 0);
}

BigInt GrowthSurplus(const DSNpc_Replacement& growth, int32_t level, const BigInt& before, const BigInt& count) {
    // With 10 left, 8 before and 5 more, 3 are too many. With 12 before it is 5, not 7: never more
    // than came.
    return std::clamp(before + count - GrowthLeft(growth, level), BigInt(0), std::max(count, BigInt(0)));
}
