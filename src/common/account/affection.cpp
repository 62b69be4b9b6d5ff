/*
 * Reckons with affection by adding up table rows, where the Exp of a level is its cost on top of
 * the levels before.
 */
#include "common/account/affection.h"

#include <algorithm>

#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"

int32_t RaiseAffection(int32_t affection, int32_t points) {
    int64_t most = 0;
    for (const auto& level : TableDataManager::TableOf<DSCharacter_Affection_Level>()) most += level.Exp;
    most = std::max<int64_t>(most, affection);  // who has more keeps it
    return static_cast<int32_t>(std::min(int64_t{affection} + points, most));
}

int32_t AffectionLevel(int32_t affection) {
    int32_t level = 0;
    int64_t needed = 0;
    // The rows have to come in rising order. With Exp of 0, 100 and 200, an affection of 150
    // passes the sums 0 and 100, stops at 300 and answers the second row's key.
    for (const auto& row : TableDataManager::TableOf<DSCharacter_Affection_Level>()) {
        needed += row.Exp;
        if (affection < needed) break;
        level = row.Key();
    }
    return level;
}

int32_t LevelsForReward(int32_t rewardID) {
    int32_t levels = 0;
    for (const auto& row : TableDataManager::TableOf<DSCharacter_Affection_Rewards>())
        if (row.Key() <= rewardID) levels += row.Affection;
    return levels;
}
