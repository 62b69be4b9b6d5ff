#pragma once

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"

// What a package holds, so that tests hold whatever it is: "2x22 30x3 ".
inline std::string InPackage(int32_t packageID) {
    std::string text;
    for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(packageID))
        text += content.Count + "x" + std::to_string(content.ItemID) + " ";
    return text;
}

// How many of an item.
inline int64_t CountIn(int32_t packageID, int32_t itemID) {
    int64_t count = 0;
    for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(packageID))
        if (content.ItemID == itemID) count += std::stoll(content.Count);
    return count;
}
