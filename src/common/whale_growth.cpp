/*
 * Prices skill levels from the whale tables, and adds up limits and current levels over the skills
 * listed for a whale's level to measure its growth.
 */
#include "common/whale_growth.h"

#include <algorithm>

#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"

const DSWhale_Status_Setting* SkillLevel(int32_t statusID, int32_t level) {
    return RowsOf<DSWhale_Status_Setting>(statusID).AtLevel(level);
}

const DSWhale_Status_Setting* NextSkillPrice(int32_t whaleLevel, int32_t statusID, int32_t skillLevel) {
    const auto limits = RowsOf<DSWhale_Level_Setting>(whaleLevel);
    const auto limit = std::ranges::find(limits, statusID, &DSWhale_Level_Setting::whaleStatusID);
    // With a MaxLevel of 5, skill level 4 still has a price and 5 has none.
    if (limit == limits.end() || skillLevel >= limit->MaxLevel) return nullptr;
    return SkillLevel(statusID, skillLevel);
}

WhaleGrowth::WhaleGrowth(int32_t whaleLevel, const std::function<int32_t(int32_t statusID)>& skillLevel)
    : m_level(RowOf<DSWhale_Level>(whaleLevel)), m_isLast(!TableDataManager::HasData<DSWhale_Level>(whaleLevel + 1)) {
    for (const DSWhale_Level_Setting& limit : RowsOf<DSWhale_Level_Setting>(whaleLevel)) {
        m_least += limit.MinLevel;
        m_most += limit.MaxLevel;
        m_levels += skillLevel(limit.whaleStatusID);
    }
}

float WhaleGrowth::Share() const {
    // Levels adding up to 15 between 10 and 30 give 5 / 20 = 0.25. The 1 prevents a division by
    // zero when there is no range.
    return static_cast<float>(m_levels - m_least) / static_cast<float>(std::max(m_most - m_least, 1));
}
