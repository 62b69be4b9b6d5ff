/*
 * Sells the product of the day in the surprise event. The screen is a frame that has its slots
 * look again at each refresh; the slot draws the product and handles the buying. Both the turn of
 * the day and a tap pass through WithTodaysEvents first, so that the shop is redrawn, or a
 * purchase checked, against the events of today.
 */
#include "events/ui_surprise_shop.h"

#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/next_day.h"
#include "hud/todays_events.h"
#include "player/game_event.h"
#include "shop/package_display.h"
#include "shop/ui_not_enough_item_popup.h"
#include "ui/look_again.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UISurpriseShop);
REGISTER_COMPONENT(UISurpriseShopProductSlot);

void UISurpriseShop::OnCreate() {
    UISeaFloor::OnCreate();
    AddClickListener<&UISurpriseShop::Hide>("Btn_Close");
}

void UISurpriseShop::OnRefresh() {
    UISeaFloor::OnRefresh();
    LookAgain<UISurpriseShopProductSlot>(*Owner());
}

// The next opening builds it afresh.
void UISurpriseShop::OnHide() {
    UISeaFloor::OnHide();
    UIManager::Instance().Clear<UISurpriseShop>();
}

void UISurpriseShopProductSlot::OnCreate() {
    UIShopProductSlot::OnCreate();
    AddClickListener<&UISurpriseShopProductSlot::OnPurchase>("Btn_Purchase");
}

void UISurpriseShopProductSlot::OnEnable() {
    // Set before the base class is enabled, so that whatever it does there finds the right
    // product.
    m_productID = GameSetting::EventInt("SurpriseShopDailyProductID");
    UIShopProductSlot::OnEnable();
    // At the turn of the day the whole screen is refreshed, not this slot alone. GetOrAdd keeps to
    // one timer however often the slot is enabled.
    const auto restock = [] { WithTodaysEvents([] { UIManager::Instance().Refresh<UISurpriseShop>(); }); };
    CountToNextDay(*Owner()->GetOrAdd<CountdownTimer>(), *this, restock);
}

void UISurpriseShopProductSlot::Redraw() {
    const auto* package = TableDataManager::GetData<DSPackage>(m_productID);
    if (!package) return;
    SetIcon("Thumbnail", package->Icon);
    SetText("ItemName", Localization::GetText(package->Title_));
    PackageDisplay::ShowContents(*this, m_productID);
    const auto& event = GameEvent::UserEventSurpriseShop;
    const bool isOver = Offer().IsOver();
    const int32_t limit = GameSetting::EventInt("SurpriseShopDailyRepeatPurchasesCount");
    // Without a record of the event nothing counts as bought: a limit of 3 reads "0 / 3", and
    // after two purchases "2 / 3".
    SetText("LimitText",
            isOver ? Text(Words::ItsLastDayIsOver) : fmt::format("{} / {}", event ? event->m_count : 0, limit));
    Owner()->Need("Clock").SetActive(!isOver);
    Offer().ShowPrice(*this);
    // Follows ShowPrice, so that closing the tag has the last word over what that sets.
    if (GameEvent::IsSoldOutToday(m_productID) || Offer().HoldsSubstitute())
        GetButton("Btn_Purchase")->Need<PriceTag>().SetOpen(false);
}

void UISurpriseShopProductSlot::OnPurchase() {
    // The purchase waits for the events, and WhileThere ties it to this slot, which may be gone by
    // then.
    WithTodaysEvents(WhileThere(this, &UISurpriseShopProductSlot::Purchase));
}

void UISurpriseShopProductSlot::Purchase() {
    Redraw();  // another day may have begun
    // Asked again here, because the button may have been drawn before the events changed.
    if (GameEvent::IsSoldOutToday(m_productID) || Offer().TellsItIsOver()) return;
    // The order matters: a lack of stones is tested before the stone offer, so the preview opens
    // only for those who have enough.
    if (Offer().IsPaidWith("iap"))
        Offer().Pay([offer = Offer()](const auto&, const WebRequestAPI::Items& given) { offer.ShowGiven(given); });
    else if (Offer().LacksStones())
        UINotEnoughItemPopup::Open(UINotEnoughItemPopup::Type::Stone);
    else if (Offer().IsPaidWith("stone"))
        Offer().ShowPreview();
}
