/*
 * Shared steps for handlers of server replies: they take costs, grant items or packages and record
 * counts for display. Items move through ItemLogic, so its exchange and notification rules hold
 * here too. A handler that shows rising counts must call CountsBefore ahead of the grant.
 */
#include "economy/server_steps.h"

#include <fmt/format.h>

#include "common/tables/game_define.h"
#include "common/tables/item_rows.h"
#include "economy/item_logic.h"
#include "net/web_request_manager.h"
#include "player/item_container.h"

void TakeCost(int32_t itemID, const BigInt& amount) {
    // Decrease takes nothing when it refuses, so the throw leaves this item's count untouched.
    if (!ItemLogic::Decrease(itemID, amount))
        throw OutOfLine(fmt::format("{} of item {} can't be paid", amount.ToString(), itemID));
}

void SpendPass() { TakeCost(GameDefine::AdvertisementPassItemID(), 1); }

void CreditAdvertisement() { ItemLogic::Increase(UserData::UserInventory->AdvertisementPointID(), 1, false); }

void GrantItems(const std::vector<ServerParameter::Item>& items, bool notification, bool markNew) {
    for (const ServerParameter::Item& item : items) {
        ItemLogic::Increase(item.itemID, BigInt::FromText(item.count), notification);
        if (markNew) UserData::UserInventory->SetNew(item.itemID);
    }
}

void GrantPackage(int32_t packageID, bool notification) {
    const auto contents = RowsOf<DSPackage_Setting>(packageID);
    // Checked before the loop, which would otherwise pass over an empty package without a word.
    if (contents.empty()) throw std::runtime_error(fmt::format("package {} holds nothing", packageID));
    for (const DSPackage_Setting& content : contents)
        ItemLogic::Increase(content.ItemID, BigInt::FromText(content.Count), notification);
}

std::vector<ServerParameter::Item> CountsBefore(const std::vector<ServerParameter::Item>& items) {
    std::vector<ServerParameter::Item> counts;
    // Keeps the order of items, one entry each; an item listed twice gets the same count twice.
    for (const ServerParameter::Item& item : items)
        counts.push_back({item.itemID, UserData::UserInventory->GetCount(item.itemID).ToString()});
    return counts;
}
