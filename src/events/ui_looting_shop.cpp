/*
 * Offers one product a day for a film or a pass, up to a daily limit. The slot takes the product
 * from the settings when it is enabled, and Redraw shows at most one of three things: that the
 * last day is over, a countdown to the next day, or the way to pay. Both buttons go through Buy,
 * which looks at the limit again before it pays. When the countdown ends, the screen is refreshed
 * and passes that on to its slots through LookAgain.
 */
#include "events/ui_looting_shop.h"

#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/next_day.h"
#include "hud/time_text.h"
#include "hud/todays_events.h"
#include "player/game_event.h"
#include "ui/look_again.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UILootingShop);
REGISTER_COMPONENT(UILootingShopProductSlot);

void UILootingShop::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UILootingShop::Hide>("Btn_Close");
}

void UILootingShop::OnRefresh() {
    UIBase::OnRefresh();
    LookAgain<UILootingShopProductSlot>(*Owner());
}

void UILootingShopProductSlot::OnCreate() {
    UIShopProductSlot::OnCreate();
    Offers<&UILootingShopProductSlot::OnAdvertisementPass>("Btn_AdvertisementPass");
    Offers<&UILootingShopProductSlot::OnAdvertisement>("Btn_Advertisement");
}

void UILootingShopProductSlot::OnEnable() {
    // Set before the base class's OnEnable, so that it already finds the product from the
    // settings.
    m_productID = GameSetting::EventInt("LootingShopDailyProductID");
    UIShopProductSlot::OnEnable();
}

void UILootingShopProductSlot::Redraw() {
    const auto* package = TableDataManager::GetData<DSPackage>(m_productID);
    if (!package || !GameEvent::UserLooting) return;
    const GameEvent::EventLootingData& event = *GameEvent::UserLooting;
    SetIcon("Thumbnail", package->Icon);
    SetText("ItemName", Localization::GetText(package->Title_));
    const auto contents = RowsOf<DSPackage_Setting>(m_productID);
    SetText("CountText",
            contents.empty() ? "" : "+" + GameUtil::BigInteger::GetUnit(BigInt::FromText(contents[0].Count)));
    // Purchases made today against the limit: 2 of 5 reads "2 / 5".
    SetText("LimitText", fmt::format("{} / {}", event.DailyPurchases(),
                                     GameSetting::EventInt("LootingShopDailyRepeatAdvertisementCount")));
    // All three are hidden first and the fitting one is switched on below; otherwise what an
    // earlier redraw had shown would stay beside it.
    for (const char* name : {"RemainText", "Btn_AdvertisementPass", "Btn_Advertisement"})
        Owner()->Need(name).SetActive(false);
    if (Offer().IsOver()) {
        Owner()->Need("RemainText").SetActive(true);
        return SetText("RemainText", Text(Words::ItsLastDayIsOver));
    }
    // Comes after the check for the end, as a sold-out slot on an event that is over has no next
    // day to count to.
    if (event.IsSoldOutToday()) return CountToReset();
    if (!Offer().IsPaidWith("advertisement")) return;
    Offer().ShowFilm(*this);
    ShowWait();
}

void UILootingShopProductSlot::CountToReset() {
    Owner()->Need("RemainText").SetActive(true);
    CountToNextDay(
        *m_timer, [this](float remain) { SetText("RemainText", TimeText(remain)); }, [this] { CompleteTimer(); });
}

void UILootingShopProductSlot::CompleteTimer() {
    // Refreshes the whole screen rather than this slot; UILootingShop::OnRefresh leads back to it.
    WithTodaysEvents([] { UIManager::Instance().Refresh<UILootingShop>(); });
}

// Another day may have begun, on which nothing was sold yet.
void UILootingShopProductSlot::Buy(const std::function<void(const ShopOffer&, ShopOffer::OnPurchased)>& pay) {
    WithTodaysEvents(WhileThere(this, [this, pay] {
        // Redrawn before the limit is checked, so that if Buy stops there, the slot already shows
        // the countdown instead of the buttons.
        Redraw();
        if (GameEvent::UserLooting->IsSoldOutToday()) return;
        // The callback keeps its own copy of the offer, so what was given can be shown without the
        // slot.
        const ShopOffer offer = Offer();
        pay(offer, [offer](const auto&, const WebRequestAPI::Items& given) { offer.ShowGiven(given); });
    }));
}

void UILootingShopProductSlot::OnAdvertisementPass() {
    Buy([](const ShopOffer& offer, ShopOffer::OnPurchased onPurchased) {
        offer.Pay(PurchasePaymentType::AdvertisementPass, std::move(onPurchased));
    });
}

void UILootingShopProductSlot::OnAdvertisement() {
    Buy([](const ShopOffer& offer, ShopOffer::OnPurchased onPurchased) {
        offer.Watch(ShopOffer::Place::LootingEvent, std::move(onPurchased));
    });
}
