/*
 * Tries boxes, exchanges, wishes and the season's last present in this order and returns the first
 * that gives the item, as a pointer to a row that the tables own.
 */
#include "common/item_source.h"

#include <algorithm>

#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"

ItemSource SourceOf(const TableDataManager& tables, int32_t itemID) {
    const auto holds = [&](int32_t package) {
        const auto contents = tables.m_tablePackage_Setting.Find(package);
        return std::ranges::find(contents, itemID, &DSPackage_Setting::ItemID) != contents.end();
    };
    // A box leads to its lots by reward type, and each lot to a package.
    for (const DSProducts_Randombox& box : tables.m_tableProducts_Randombox)
        for (const DSRandomrewards& lot : tables.m_tableRandomrewards.Find(box.RandomRewardType))
            if (holds(lot.PackageID)) return {.box = &box};
    // The key of a product is also the number of its package.
    for (const DSProducts& product : tables.m_tableProducts)
        if (product.SubstituteItemID != 0 && holds(product.Key())) return {.exchange = &product};
    for (const DSWhale_Questlist& wish : tables.m_tableWhale_Questlist)
        if (wish.RewardItemID == itemID) return {.wish = &wish};
    const auto& season = tables.m_tableSeasonpass_Setting;
    // An empty table has no last row, so that is asked before back().
    return {.isLastOfSeason = !season.empty() && holds(season.back().Free)};
}
