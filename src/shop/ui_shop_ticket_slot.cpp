/*
 * Draws a ticket in the shop, sells it by the payment its offer allows, and works out what a
 * number of hours of income is worth. The slot looks its row up by m_productID whenever it needs
 * it and leaves prices, substitutes and payment to Offer(). Redraw decides which buttons and
 * labels show, and the three click handlers registered in OnCreate lead on to Pay or to the
 * preview. A present paid with an advertisement ends in OnPresent, which picks the animation by
 * the kind of item.
 */
#include "shop/ui_shop_ticket_slot.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "ui/game_notification_manager.h"

REGISTER_COMPONENT(UIShopTicketSlot);
REGISTER_COMPONENT(UIShopTicketValue);

namespace {
// What the island makes by itself. Of that a ticket brings some hours, and a label of its own says how much that is.
bool IsIncome(int32_t itemID) {
    const ItemContainer& items = *UserData::UserInventory;
    return itemID == items.GoldID() || itemID == items.HeartID();
}
}  // namespace

void UIShopTicketSlot::OnCreate() {
    UIShopProductSlot::OnCreate();
    Offers<&UIShopTicketSlot::OnPurchase>("Btn_Purchase");
    Offers<&UIShopTicketSlot::OnSubstitute>("Btn_Substitute");
    Offers<&UIShopTicketSlot::OnAdvertisement>("Btn_Advertisement");
}

void UIShopTicketSlot::Redraw() {
    const auto* ticket = TableDataManager::GetData<DSProducts_Ticket>(m_productID);
    if (!ticket) return;
    SetText("ItemName", Localization::GetText(ticket->Title_));
    // For gold and hearts the label is left alone here: UIShopTicketValue writes a text of the
    // same name from the current income.
    if (!IsIncome(ticket->ItemID)) SetText("ValueText", GameUtil::CountText(ticket->ItemValue));
    Offer().ShowPrice(*this);
    const bool isPaidOtherwise = Offer().ShowSubstitute(*this);
    // The two buttons exclude each other: whenever a substitute is shown, the ordinary purchase
    // button goes.
    GetButton("Btn_Purchase")->Owner()->SetActive(!isPaidOtherwise);
    if (!Offer().IsPaidWith("advertisement")) return;
    Offer().ShowFilm(*this);
    ShowWait();
}

void UIShopTicketSlot::OnPurchase() {
    // Only a store purchase is paid from the slot itself. The lambda holds its own offer instead
    // of the slot, so it can show what was given without touching the slot again.
    if (Offer().IsPaidWith("iap"))
        Offer().Pay([offer = Offer()](const auto&, const WebRequestAPI::Items& given) { offer.ShowGiven(given); });
    else if (Offer().IsPaidWith("stone"))
        Offer().ShowPreview();
}

void UIShopTicketSlot::OnSubstitute() { Offer().ShowPreview(); }

// A present: no film is shown.
void UIShopTicketSlot::OnAdvertisement() {
    Offer().Pay(PurchasePaymentType::Advertisement,
                WhileThere(this, [this](const auto&, const auto&) { OnPresent(); }));
}

void UIShopTicketSlot::OnPresent() {
    const auto* ticket = TableDataManager::GetData<DSProducts_Ticket>(m_productID);
    if (IsIncome(ticket->ItemID))
        return MassiveCollectingItemUI::Action(ticket->ItemID, GetImage("Btn_Advertisement")->Owner()->Position(), 10);
    using Reward = GameNotificationManager::RewardItemNotificationArgument;
    const ItemContainer& items = *UserData::UserInventory;
    // The subtraction takes the present back out of the count: with 12 held and a value of 5, the
    // notification gets 7 and 5.
    GameNotificationManager::Instance().AddLast(std::make_shared<Reward>(
        ticket->ItemID, items.GetCount(ticket->ItemID) - ticket->ItemValue, ticket->ItemValue));
}

void UIShopTicketValue::OnEnable() {
    const BigInt rate = m_type == Type::Gold ? UserData::NormalizedRegenPerGoldNotContainBuff()
                                             : UserData::NormalizedRegenPerHeartNotContainBuff();
    // The rate is per second and m_value is in hours, hence 3600: a rate of 2 over 3 hours shows
    // 21600. It is worked out when the label is enabled, so a rate that changes later shows at the
    // next enabling.
    SetText("ValueText", GameUtil::BigInteger::GetUnit(rate * m_value * 3600));
}
