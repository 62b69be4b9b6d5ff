#include "economy/server_steps.h"

#include "economy/item_logic.h"
#include "player/item_container.h"
#include "player/user_data.h"

void GrantItems(const std::vector<ServerParameter::Item>& items, bool notification, bool markNew) {
    for (const ServerParameter::Item& item : items) {
        ItemLogic::Increase(item.itemID, BigInt::FromText(item.count), notification);
        if (markNew) UserData::UserInventory->SetNew(item.itemID);
    }
}
