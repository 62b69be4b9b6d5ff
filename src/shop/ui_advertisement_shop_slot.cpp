/*
 * Shows one offer of the advertisement shop and buys it. Enabling the slot either fills it through
 * Set or hides it, depending on whether the product can be bought now. A tap checks the player's
 * means, sends the purchase and turns the reply into a notification. The price is always the
 * product's substitute item, never its ordinary payment.
 */
#include "shop/ui_advertisement_shop_slot.h"

#include "common/purchase_rule.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "shop/purchase_requests.h"
#include "ui/game_notification_manager.h"
#include "ui/price_tag.h"

REGISTER_COMPONENT(UIAdvertisementShopSlot);

void UIAdvertisementShopSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIAdvertisementShopSlot::OnPurchase>("Package");
}

void UIAdvertisementShopSlot::OnEnable() {
    if (m_productID == 0) return;
    if (PurchaseRecord::AvailablePurchase(m_productID))
        Set(m_productID);
    else
        Owner()->SetActive(false);
}

// Also stores the id, which OnPurchase and later activations use.
void UIAdvertisementShopSlot::Set(int32_t productID) {
    m_productID = productID;
    if (const auto* package = TableDataManager::GetData<DSPackage>(productID)) {
        SetIcon("ItemIcon", package->Icon);
        SetText("ItemValueText", Localization::GetText(package->Title_));
        SetText("DescText", Localization::GetText(package->Desc_));
    }
    const auto* product = TableDataManager::GetData<DSProducts>(productID);
    // Only a product with an empty payment type and both substitute fields set belongs here.
    // Anything else shows ERROR in place of a price.
    if (!product || !product->PaymentType.empty() || product->SubstituteItemID == 0 ||
        product->SubstituteItemValue == 0)
        return SetText("PriceText", "ERROR");
    GetButton("Package")->Need<PriceTag>().Set(product->SubstituteItemID, product->SubstituteItemValue);
}

void UIAdvertisementShopSlot::OnPurchase() {
    const auto* product = TableDataManager::GetData<DSProducts>(m_productID);
    // Asked before sending, so a lack of means costs no request. The product is looked up again,
    // as Set keeps only its id.
    if (!product || !UserData::UserInventory->Have(product->SubstituteItemID, product->SubstituteItemValue))
        return GameNotificationManager::Toast(Text(Words::NotEnoughForOffer));
    WebRequestAPI::Purchase(
        m_productID, PurchasePaymentType::Substitute, WhileThere(this, [this](const auto& previous, const auto& given) {
            if (given.empty()) return;
            // Only the first item given is announced. The entries of previous and given belong
            // together by position, so the count before is that of the same item.
            OnPurchased(given[0].itemID, BigInt::FromText(previous[0].count), BigInt::FromText(given[0].count));
        }));
}

void UIAdvertisementShopSlot::OnPurchased(int32_t itemID, const BigInt& previous, const BigInt& increase) {
    const auto reward = std::make_shared<RewardItemNotificationArgument>(itemID, previous, increase);
    // Runs later, from the notification, when the slot may be gone; hence the guard, and the
    // item's id by value.
    reward->m_resultCallback = WhileThere(this, [this, itemID] {  // only what has a counter flies
        MassiveCollectingItemUI::Action(itemID, GetImage("ItemIcon")->Owner()->Position(), 5);
    });
    GameNotificationManager::Instance().AddLast(reward);
}
