#include <algorithm>

#include "common/account/inventory.h"
#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "server/server_steps.h"

namespace {
bool IsOwnedOnce(const DSItem& item) {
    static constexpr std::string_view Types[] = {"mood", "whale_color", "character_color", "character_animation"};
    return std::ranges::any_of(Types, [&](std::string_view type) { return GameUtil::IsSameWord(item.Type, type); });
}

// Sells one of an item.
WebResponse::Response SalepriceItemBuy(Call& call, const WebRequest::SalepriceItemBuy& request) {
    const DSItem_Saleprice* price = TableDataManager::TableOf<DSItem_Saleprice>().Find(request.itemID);
    if (!price) throw Refusal("This isn't for sale.");
    const auto* item = TableDataManager::TableOf<DSItem>().Find(price->Key());
    if (item && IsOwnedOnce(*item) && Inventory::Count(call.account, price->Key()) > 0)
        throw Refusal("The player has this already.");
    TakeCost(call, price->SalePriceItemID, BigInt::FromText(price->SalePriceValue));
    Inventory::Give(call.account, price->Key(), 1);
    return {};
}
const Operation operation(SalepriceItemBuy);
}  // namespace
