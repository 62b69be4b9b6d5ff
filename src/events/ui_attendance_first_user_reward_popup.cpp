/*
 * Lists the extra presents of a whole calendar in one grid and sells the product that unlocks
 * them. The offer is gathered from the tables before the popup opens and travels in its argument,
 * while product and price are looked up from the calendar id.
 */
#include "events/ui_attendance_first_user_reward_popup.h"

#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "hud/ui_item_slot.h"
#include "shop/in_app_purchase_manager.h"
#include "shop/shop_offer.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIAttendanceFirstUserRewardPopup);

// Goes through the days and adds each row of their extra packages. Equal items are not merged: 10
// of an item on day 1 and 20 on day 2 stay two entries.
UIAttendanceFirstUserRewardPopup::UIArgument UIAttendanceFirstUserRewardPopup::OfferOf(int32_t attendanceID) {
    UIArgument offer{.m_attendanceID = attendanceID};
    for (const DSAttendance_Setting& day : RowsOf<DSAttendance_Setting>(attendanceID))
        for (const DSPackage_Setting& item : RowsOf<DSPackage_Setting>(day.ExtraPackageID))
            offer.m_items.emplace_back(item.ItemID, BigInt::FromText(item.Count));
    return offer;
}

void UIAttendanceFirstUserRewardPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAttendanceFirstUserRewardPopup::Hide>("Btn_Close");
    AddClickListener<&UIAttendanceFirstUserRewardPopup::OnPurchase>("Btn_Purchase");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

// Without an argument or a calendar row the product is 0.
int32_t UIAttendanceFirstUserRewardPopup::ProductID() const {
    const auto offer = GetArgument<UIArgument>();
    const auto* calendar = offer ? RowOf<DSAttendance>(offer->m_attendanceID) : nullptr;
    return calendar ? calendar->ExtraRewardUnlockProductID : 0;
}

void UIAttendanceFirstUserRewardPopup::OnShow() {
    UIBase::OnShow();
    const auto offer = GetArgument<UIArgument>();
    if (!offer) return;
    // Copied before SetCount, since the grid fills its slots from m_datas.
    m_datas = offer->m_items;
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));
    SetText("PriceText", InAppPurchaseManager::Instance().GetPrice(ProductID()));
    if (const auto* product = RowOf<DSPackage>(ProductID()))
        SetText("TitleText", Localization::GetText(product->Title_));
}

SceneObject* UIAttendanceFirstUserRewardPopup::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    auto* slot = m_loopListView->NewItem<UIItemSlot>("UIItemSlot");
    const auto& [itemID, count] = m_datas[static_cast<size_t>(index)];
    slot->Set(itemID, count);
    return slot->Owner();
}

// Payment ends later, when the popup may be gone, so self is tested before it is hidden. The offer
// is captured by value and shows what was given in either case.
void UIAttendanceFirstUserRewardPopup::OnPurchase() {
    const ShopOffer offer(ProductID());
    offer.Pay([offer, self = Ref(this)](const auto&, const WebRequestAPI::Items& given) {
        if (self) self->Hide();
        offer.ShowGiven(given);
    });
}
