#include "common/account/inventory.h"

#include <algorithm>

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/web_response.h"

bool Inventory::IsCountedByGame(int32_t itemID) {
    const auto& items = TableDataManager::TableOf<DSItem>();
    const DSItem* item = items.Find(itemID);
    return item && item->Origin == 0;
}

std::map<int32_t, BigInt> Inventory::CountedByGame(const WebResponse::UserAccount& account) {
    std::map<int32_t, BigInt> counts;
    for (const ServerParameter::Item& item : account.userInventory)
        if (IsCountedByGame(item.itemID)) counts[item.itemID] = BigInt::FromText(item.count);
    return counts;
}

BigInt Inventory::Count(const WebResponse::UserAccount& account, int32_t itemID) {
    const auto item = std::ranges::find(account.userInventory, itemID, &ServerParameter::Item::itemID);
    return item == account.userInventory.end() ? 0 : BigInt::FromText(item->count);
}

void Inventory::Set(WebResponse::UserAccount& account, int32_t itemID, const BigInt& count) {
    auto item = std::ranges::find(account.userInventory, itemID, &ServerParameter::Item::itemID);
    if (item == account.userInventory.end()) item = account.userInventory.insert(item, {.itemID = itemID});
    item->count = count.ToString();
}

void Inventory::Give(WebResponse::UserAccount& account, int32_t itemID, const BigInt& count) {
    Set(account, itemID, Count(account, itemID) + count);
}

void Inventory::GivePackage(WebResponse::UserAccount& account, int32_t packageID) {
    for (const DSPackage_Setting& content : TableDataManager::TableOf<DSPackage_Setting>().Find(packageID))
        Give(account, content.ItemID, BigInt::FromText(content.Count));
}

bool Inventory::Take(WebResponse::UserAccount& account, int32_t itemID, const BigInt& count) {
    const BigInt left = Count(account, itemID) - count;
    if (left < 0) return false;
    Set(account, itemID, left);
    return true;
}
