/*
 * Sells the season pass in a popup with a list of what it brings and its price. Open asks the
 * offer first, then runs the purchase set-up routine and shows the screen from its callback.
 * OnShow fills m_datas before it gives the list its count, since the list comes back through
 * OnGetItemByIndex for entries of that vector. A payment that succeeds hides the popup and shows
 * what was given.
 */
#include "events/ui_season_pass_purchase_popup.h"

#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "events/event_end.h"
#include "events/ui_season_pass.h"
#include "hud/ui_item_slot.h"
#include "player/game_event.h"
#include "shop/shop_offer.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UISeasonPassPurchasePopup);

UIBase::ArgumentPtr UISeasonPassPurchasePopup::Sample() { return UISeasonPass::Sample(); }

void UISeasonPassPurchasePopup::Open() {
    // An offer that has ended stops here, before the store routine is started.
    if (ShopOffer(GameEvent::SeasonPassProductID).TellsItIsOver()) return;
    UIManager& screens = UIManager::Instance();
    screens.StartRoutine(screens.InitIAP([] { UIManager::Instance().ShowUI<UISeasonPassPurchasePopup>(); }));
}

void UISeasonPassPurchasePopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UISeasonPassPurchasePopup::Hide>("Btn_Close");
    AddClickListener<&UISeasonPassPurchasePopup::OnPurchase>("Btn_Purchase");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UISeasonPassPurchasePopup::OnShow() {
    UIBase::OnShow();
    SetText("Expired", EventEndText(m_eventID));
    const ShopOffer offer(GameEvent::SeasonPassProductID);
    // With neither way of paying there is no price to show, so the popup closes before anything
    // below is filled in.
    if (!offer.IsPaidWith("iap") && !offer.IsPaidWith("stone")) return Hide();
    SetText("PriceValueText", offer.Price());
    if (const auto* pass = RowOf<DSPackage>(GameEvent::SeasonPassProductID))
        SetText("TitleText", Localization::GetText(pass->Title_));
    // The same screen can be shown again; without this, each showing would append the whole table
    // once more.
    m_datas.clear();
    for (const DSSeasonpass_Display& reason : TableDataManager::TableOf<DSSeasonpass_Display>())
        m_datas.emplace_back(reason.DisplayIcon, Localization::GetText(reason.Title_));
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));
}

// Behind it, the season says that it is over.
void UISeasonPassPurchasePopup::OnRefresh() {
    UIBase::OnRefresh();
    if (ShopOffer(GameEvent::SeasonPassProductID).IsOver()) Hide();
}

SceneObject* UISeasonPassPurchasePopup::OnGetItemByIndex(int index) {
    auto* slot = m_loopListView->NewItem<UIItemSlot>("ItemSlot");
    // The index isn't checked, so the count given to the list must match the size of m_datas.
    const auto& [icon, text] = m_datas[static_cast<size_t>(index)];
    slot->Set(icon, text);
    return slot->Owner();
}

void UISeasonPassPurchasePopup::OnPurchase() {
    const ShopOffer offer(GameEvent::SeasonPassProductID);
    // The callback owns a copy of the offer, as the local one ends with this method. The popup is
    // held by a Ref and tested, but the gifts are shown whether or not it is still there.
    offer.Pay([offer, self = Ref(this)](const auto&, const WebRequestAPI::Items& given) {
        if (self) self->Hide();
        offer.ShowGiven(given);
    });
}
