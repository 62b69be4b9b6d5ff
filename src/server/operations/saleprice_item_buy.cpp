#include "common/account/inventory.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "server/operation.h"

namespace {
// Sells one of an item. Who can't pay gets nothing, and is told so by the game.
WebResponse::Response SalepriceItemBuy(Call& call, const WebRequest::SalepriceItemBuy& request) {
    const DSItem_Saleprice* price = TableDataManager::TableOf<DSItem_Saleprice>().Find(request.itemID);
    if (!price) throw Refusal("This isn't for sale.");
    if (Inventory::Take(call.account, price->SalePriceItemID, BigInt::FromText(price->SalePriceValue)))
        Inventory::Give(call.account, price->Key(), 1);
    return {};
}
const Operation operation(SalepriceItemBuy);
}  // namespace
