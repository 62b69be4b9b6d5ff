/*
 * Finds the offer on display at a place and tells whether it is still of use to the player.
 */
#include "common/rotation_offer.h"

#include <algorithm>

#include "common/purchase_rule.h"
#include "common/tables/table_data_manager.h"

const DSRotation_Shop_Setting* RotationOffer(const std::vector<ServerParameter::RotationShopProduct>& display,
                                             int32_t place) {
    const auto& places = TableDataManager::TableOf<DSRotation_Shop>();
    const auto index = static_cast<size_t>(place);
    // The place counts from 0 and must exist both on the display and in the table.
    if (place < 0 || index >= display.size() || index >= places.size()) return nullptr;
    // The table's row names the group of offers, the display's index the one among them.
    for (const auto& offer : RowsOf<DSRotation_Shop_Setting>(places[index].Setting))
        if (offer.Index == display[index].index) return &offer;
    return nullptr;
}

bool IsOwnedForGood(const DSRotation_Shop_Setting& offer, const std::function<BigInt(int32_t itemID)>& stock) {
    // One item that can be used twice, or is missing, is enough for false.
    return std::ranges::all_of(RowsOf<DSPackage_Setting>(offer.PackageID), [&](const DSPackage_Setting& content) {
        return IsOwnedOnce(content.ItemID) && stock(content.ItemID) > 0;
    });
}
