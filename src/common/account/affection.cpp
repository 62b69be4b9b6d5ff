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
