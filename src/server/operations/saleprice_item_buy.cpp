/*
 * Sells one item at the price in its table row. The item must have such a row, and one that can be
 * owned only once must not be there already. Only after these checks is the cost taken and the
 * item given.
 */
#include "common/account/inventory.h"
#include "common/purchase_rule.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/facility_operations.h"
#include "server/server_steps.h"

namespace {
// Sells one of an item.
WebResponse::Response SalepriceItemBuy(Call& call, const WebRequest::SalepriceItemBuy& request) {
    const DSItem_Saleprice* price = RowOf<DSItem_Saleprice>(request.itemID);
    if (!price) throw Refusal("This isn't for sale.");
    if (IsOwnedOnce(price->Key()) && Inventory::Count(call.account, price->Key()) > 0)
        throw Refusal("The player has this already.");
    TakeCost(call, price->SalePriceItemID, BigInt::FromText(price->SalePriceValue));
    Inventory::Give(call.account, price->Key(), 1);
    return {};
}
const Operation operation(SalepriceItemBuy);
}  // namespace
