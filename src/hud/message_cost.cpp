/*
 * Tells whether the inventory covers a message's cost; without an inventory it doesn't.
 */
#include "data/user_data.h"
#include "economy/item_container.h"
#include "ui/message_dialog.h"

bool MessageContent::CanPay() const {
    return UserData::UserInventory && UserData::UserInventory->Have(m_requiredItemID, m_requiredItemValue);
}
