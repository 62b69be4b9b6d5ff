/*
 * Checks the rows of one level and stops at the first that fails, so a level without rows is met,
 * and a row with neither of the two words holds nothing back.
 */
#include "common/facility_conditions.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"

bool AreFacilityConditionsMet(const DSFacilities& facility, int32_t level,
                              const std::function<int32_t(int32_t facilityID)>& levelOf,
                              const std::function<int32_t(int32_t characterID)>& residents) {
    for (const DSFacilities_Unlockconditions& row : RowsOf<DSFacilities_Unlockconditions>(facility.Type)) {
        if (row.Level != level) continue;
        const auto [which, least] = row.Value;
        if (GameUtil::IsSameWord(row.UnlockConditions, "character") && residents(which) < least) return false;
        if (GameUtil::IsSameWord(row.UnlockConditions, "facilities")) {
            const int32_t reached = levelOf(which);
            // A facility that isn't there answers 0, and that fails even where the row asks for 0.
            if (reached == 0 || reached < least) return false;
        }
    }
    return true;
}
