/*
 * Keeps the items of an account, whose counts are stored as text and reckoned with as BigInt.
 * Count and Set are the base on which Give and Take build. What is given first passes through
 * Exchange, which turns the part that a resident's growth can no longer use into another item.
 * GivePackage does this for each content of a package.
 */
#include "common/account/inventory.h"

#include <algorithm>

#include "common/npc_prices.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"

bool Inventory::IsCountedByGame(int32_t itemID) {
    const auto& items = TableDataManager::TableOf<DSItem>();
    const DSItem* item = items.Find(itemID);
    // An item that the table doesn't know is not counted by the game.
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
    // Inserting may move the elements, so the iterator is taken anew from insert. A new record has
    // its count set just below.
    if (item == account.userInventory.end()) item = account.userInventory.insert(item, {.itemID = itemID});
    item->count = count.ToString();
}

std::vector<std::pair<int32_t, BigInt>> Inventory::Exchange(const WebResponse::UserAccount& account, int32_t itemID,
                                                            const BigInt& count) {
    const DSNpc_Replacement* growth = RowOf<DSNpc_Replacement>(itemID);
    if (!growth) return {{itemID, count}};
    const auto npc = std::ranges::find(account.userNpc, growth->NpcID, &ServerParameter::Npc::npcID);
    // A resident whom the player doesn't have yet is reckoned with at level 0.
    const int32_t level = npc == account.userNpc.end() ? 0 : npc->level;
    const BigInt surplus = GrowthSurplus(*growth, level, Count(account, itemID), count);
    if (surplus == 0) return {{itemID, count}};
    // With a count of 10, a surplus of 4 and a replacement value of 5, this answers 6 of the item
    // and 20 of its replacement. The account itself is unchanged.
    return {{itemID, count - surplus}, {growth->ReplacementItemID, surplus * growth->ReplacementItemValue}};
}

void Inventory::Give(WebResponse::UserAccount& account, int32_t itemID, const BigInt& count) {
    // The item's own part is booked directly, since giving it again would only exchange it again.
    // The replacement goes through Give because it may have a surplus too, so a chain of
    // replacements must come to an end.
    for (const auto& [id, part] : Exchange(account, itemID, count))
        id == itemID ? Set(account, id, Count(account, id) + part) : Give(account, id, part);
}

void Inventory::GivePackage(WebResponse::UserAccount& account, int32_t packageID) {
    // The contents are given one after the other, so each exchange sees the counts that the
    // earlier ones left.
    for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(packageID))
        Give(account, content.ItemID, BigInt::FromText(content.Count));
}

bool Inventory::Take(WebResponse::UserAccount& account, int32_t itemID, const BigInt& count) {
    const BigInt left = Count(account, itemID) - count;
    // Too few leaves the account untouched. Taking exactly what is there succeeds and keeps the
    // record with a count of 0.
    if (left < 0) return false;
    Set(account, itemID, left);
    return true;
}
