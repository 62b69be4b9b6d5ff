/*
 * Sells a random box and decides which of its buttons show. Redraw hides what depends on the offer
 * and then brings back what applies now. The handlers pay in the way their button stands for, or
 * go by a preview for a purchase in stones. OpensBox makes the callback with which the other
 * payments open the box on what came out of it.
 */
#include "shop/ui_shop_random_box_slot.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "shop/ui_not_enough_item_popup.h"
#include "shop/ui_probability_notice_popup.h"
#include "shop/ui_shop_randombox_reward_get.h"
#include "ui/game_notification_manager.h"
#include "ui/price_tag.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIShopRandomBoxSlot);

void UIShopRandomBoxSlot::OnCreate() {
    UIShopProductSlot::OnCreate();
    Offers<&UIShopRandomBoxSlot::OnProbability>("Btn_Probability");
    Offers<&UIShopRandomBoxSlot::OnSubstitute>("Btn_Substitute");
    Offers<&UIShopRandomBoxSlot::OnAdvertisement>("Btn_Advertisement");
    Offers<&UIShopRandomBoxSlot::OnPurchase>("Btn_Purchase");
    Offers<&UIShopRandomBoxSlot::OnAdvertisementPass>("Btn_AdvertisementPass");
}

void UIShopRandomBoxSlot::Redraw() {
    const auto* box = TableDataManager::GetData<DSProducts_Randombox>(m_productID);
    if (!box) return;
    if (m_textList.HasComponent("ItemName")) SetText("ItemName", Localization::GetText(box->Title_));
    // Hidden first, so that nothing is left over from the state before a payment or a wait. A
    // template need not have all of them, hence the check.
    for (const char* name : {"RemainText", "Btn_Substitute", "Btn_Advertisement", "Btn_AdvertisementPass"})
        if (SceneObject* found = Owner()->Find(name)) found->SetActive(false);

    const ShopOffer offer = Offer();
    const bool takesOnlyTickets = offer.IsPaidWith("");
    // True when the substitute takes the place of the purchase button. In that case neither the
    // film nor the waiting time is shown.
    const bool isCovered = takesOnlyTickets ? ShowTicketPrice() : offer.ShowSubstitute(*this);
    if (m_buttonList.HasComponent("Btn_Purchase")) {
        GetButton("Btn_Purchase")->Owner()->SetActive(!isCovered);
        // This has to come before ShowPrice, so that whatever that call sets on the button stands.
        GetButton("Btn_Purchase")->SetInteractable(false);
        if (offer.IsPaidWith("stone")) offer.ShowPrice(*this);
    }
    if (isCovered) return;
    if (offer.IsPaidWith("advertisement")) offer.ShowFilm(*this);
    // ShowTicketPrice answers false while the box can't be had, which is how a box for tickets
    // only gets here and shows its waiting time.
    if (offer.IsPaidWith("advertisement") || takesOnlyTickets) ShowWait();
}

bool UIShopRandomBoxSlot::ShowTicketPrice() {
    const auto* product = TableDataManager::GetData<DSProducts>(m_productID);
    // Whether the player holds enough tickets isn't asked here. The price shows all the same, and
    // OnSubstitute checks at the tap.
    if (!Offer().HasSubstitute() || !m_buttonList.HasComponent("Btn_Substitute") || !Offer().IsAvailable())
        return false;
    GetButton("Btn_Substitute")->Owner()->SetActive(true);
    GetButton("Btn_Substitute")->Need<PriceTag>().Set(product->SubstituteItemID, product->SubstituteItemValue);
    return true;
}

void UIShopRandomBoxSlot::OnProbability() {
    UIProbabilityNoticePopup::Open(UIProbabilityNoticePopup::ProbabilityType::ShopRandomBox, m_productID);
}

void UIShopRandomBoxSlot::OnSubstitute() {
    // Too few tickets end the tap with a toast, before any payment is begun.
    if (!Offer().HoldsSubstitute()) return GameNotificationManager::Toast(Text(Words::NotEnoughForOffer));
    Offer().Pay(PurchasePaymentType::Substitute, OpensBox());
}

void UIShopRandomBoxSlot::OnAdvertisement() { Offer().Watch(ShopOffer::Place::ShopRandomBox, OpensBox()); }

void UIShopRandomBoxSlot::OnAdvertisementPass() { Offer().Pay(PurchasePaymentType::AdvertisementPass, OpensBox()); }

void UIShopRandomBoxSlot::OnPurchase() {
    // Stones are counted before the preview, so who lacks them is sent to the popup for stones
    // instead.
    if (Offer().LacksStones()) return UINotEnoughItemPopup::Open(UINotEnoughItemPopup::Type::Stone);
    Offer().ShowPreview();
}

WebRequestAPI::OnPurchased UIShopRandomBoxSlot::OpensBox() const {
    // Takes the ID alone and not the slot, which may be gone or show another product when the
    // answer comes.
    return [id = m_productID](const auto& previous, const auto& given) {
        UIShopRandomboxRewardGet::Open(id, previous, given);
    };
}
