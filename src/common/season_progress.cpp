/*
 * Spends the points on one level after another in table order, until they no longer suffice.
 */
#include "common/season_progress.h"

#include "common/big_int.h"
#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"

SeasonProgress SeasonProgress::Of(const BigInt& points) {
    SeasonProgress progress{.points = points.ToInt32()};
    const bool hasAny = progress.points > 0;  // who has none is nowhere, even where nothing is asked for
    for (const DSSeasonpass_Setting& step : TableDataManager::TableOf<DSSeasonpass_Setting>()) {
        if (!hasAny || progress.points < step.RequiredItemValue) {
            // At least 1, since 0 means the top. With steps of 10 and 20, 15 points leave 5 of 20.
            progress.needed = std::max(step.RequiredItemValue, 1);
            break;
        }
        progress.points -= step.RequiredItemValue;
        progress.level = step.Key();
    }
    return progress;
}
