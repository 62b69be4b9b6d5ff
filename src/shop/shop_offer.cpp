/*
 * Answers what can be done with one product and carries out the ways of paying for it. The
 * questions read the product's table row, the purchase record and the inventory afresh, so an
 * offer holds no state beyond its id and row and can be copied into callbacks. The Show methods
 * turn those answers into buttons and texts of a widget. Every payment ends in Pay with a payment
 * type, which checks again before it sends money purchases to the store and the others to the
 * server.
 */
#include "shop/shop_offer.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/time_text.h"
#include "net/server_sync_time.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "shop/in_app_purchase_manager.h"
#include "shop/purchase_requests.h"
#include "shop/ui_not_enough_item_popup.h"
#include "shop/ui_shop_item_preview_popup.h"
#include "shop/ui_shop_purchase_complete_popup.h"
#include "ui/game_notification_manager.h"
#include "ui/price_tag.h"
#include "ui/ui_manager.h"

namespace {
bool Has(const UIComponent& widget, std::string_view name) { return widget.Owner()->Find(name) != nullptr; }

// A name the widget lacks is passed over, so widgets with only some of the buttons can use the
// same methods.
void Show(const UIComponent& widget, std::string_view name, bool shown) {
    if (SceneObject* found = widget.Owner()->Find(name)) found->SetActive(shown);
}

// A tap that came before the answer to the last one.
bool IsBusy() { return UIManager::Instance().IsShowProgress(); }
}  // namespace

ShopOffer::ShopOffer(int32_t productID)
    : m_productID(productID), m_product(TableDataManager::GetData<DSProducts>(productID)) {}

bool ShopOffer::IsPaidWith(std::string_view payment) const {
    return m_product && GameUtil::IsSameWord(m_product->PaymentType, payment);
}

bool ShopOffer::IsAvailable() const { return m_product && PurchaseRecord::AvailablePurchase(m_productID); }

bool ShopOffer::IsOver() const { return GameEvent::IsOver(m_productID); }

// False for a product with another kind of price, whatever the player holds.
bool ShopOffer::LacksStones() const {
    const ItemContainer& items = *UserData::UserInventory;
    return IsPaidWith("stone") && !items.Have(items.StoneID(), BigInt::FromText(m_product->PaymentValue));
}

// Zero in either the item or the amount means that nothing stands in for the price.
bool ShopOffer::HasSubstitute() const {
    return m_product && m_product->SubstituteItemID != 0 && m_product->SubstituteItemValue != 0;
}

bool ShopOffer::HoldsSubstitute() const {
    return HasSubstitute() &&
           UserData::UserInventory->Have(m_product->SubstituteItemID, m_product->SubstituteItemValue);
}

// For moonstones this is the amount as the table writes it, without a unit. An empty answer from
// the store becomes the ellipsis, so a label isn't left blank while prices are on their way.
std::string ShopOffer::Price() const {
    if (!m_product || IsPaidWith("advertisement")) return "";
    if (!IsPaidWith("iap")) return m_product->PaymentValue;
    const std::string price = InAppPurchaseManager::Instance().GetPrice(m_productID);
    return price.empty() ? "…" : price;
}

void ShopOffer::ShowPrice(UIComponent& widget) const {
    auto& price = widget.GetButton("Btn_Purchase")->Need<PriceTag>();
    if (IsPaidWith("iap"))
        price.SetMoney(Price());
    else if (IsPaidWith("stone"))
        price.Set(UserData::UserInventory->StoneID(), BigInt::FromText(m_product->PaymentValue));
    else
        price.Set(0, 0);
    // Runs after each kind of price. A film product stays closed here, as its own buttons are
    // handled in ShowFilm.
    price.SetOpen(IsAvailable() && !IsOver() && !IsPaidWith("advertisement"));
}

bool ShopOffer::ShowSubstitute(UIComponent& widget) const {
    // Checks for the button first, since GetButton below is to be reached only when the widget has
    // one.
    const bool isShown = Has(widget, "Btn_Substitute") && HoldsSubstitute();
    Show(widget, "Btn_Substitute", isShown);
    if (!isShown) return false;
    auto& price = widget.GetButton("Btn_Substitute")->Need<PriceTag>();
    price.Set(m_product->SubstituteItemID, m_product->SubstituteItemValue);
    price.SetOpen(IsAvailable());
    return true;
}

void ShopOffer::ShowFilm(UIComponent& widget) const {
    // The pass counts only if the widget has a button for it. Without one, a player with a pass
    // gets the plain film button. While the product can't be had, both are hidden.
    const bool takesPass = Has(widget, "Btn_AdvertisementPass") && UserData::UserInventory->HasPass();
    Show(widget, "Btn_AdvertisementPass", takesPass && IsAvailable());
    Show(widget, "Btn_Advertisement", !takesPass && IsAvailable());
}

// The end is the last purchase plus the cooldown in minutes: bought at 10:00 with a cooldown of
// 90, it is 11:30, so at 11:00 the text starts from half an hour. The timer's callback keeps a
// reference to widget, which therefore has to outlive the countdown.
void ShopOffer::ShowWait(UIComponent& widget, CountdownTimer* timer, std::function<void()> onEnd) const {
    const auto* last = PurchaseRecord::Data.Find(m_productID);
    const DateTime end =
        last && m_product ? last->LastPurchase.AddMinutes(m_product->RepeatPurchasesCoolDown) : DateTime();
    const bool waits = timer && !IsAvailable() && end > Now();  // what is no longer sold doesn't come back
    Show(widget, "RemainText", waits);
    // Stopped even when there is nothing to wait for, so that an earlier countdown doesn't go on
    // writing into the widget.
    if (timer) timer->StopTimer();
    if (!waits) return;
    timer->Setup(end, [&widget](float remain) { widget.SetText("RemainText", TimeText(remain)); }, std::move(onEnd));
    timer->StartTimer();
}

bool ShopOffer::TellsItIsOver() const {
    if (IsOver()) GameNotificationManager::Toast(Text(Words::ItsLastDayIsOver));
    return IsOver();
}

// The order matters: a busy screen or an unavailable product ends it silently, and only then come
// the messages about an ended event or a lack of means. Nothing is sent until all of these have
// passed.
void ShopOffer::Pay(PurchasePaymentType payment, OnPurchased onPurchased) const {
    using enum PurchasePaymentType;
    if (IsBusy() || !IsAvailable()) return;
    const bool isPaid = payment == Substitute || payment == Advertisement;  // the film has been watched by now
    // A pass is not among the exceptions, so it can't be used once the event has ended, while a
    // substitute or a watched film still can.
    if (!isPaid && TellsItIsOver()) return;
    if (payment == Stone && LacksStones()) return UINotEnoughItemPopup::Open(UINotEnoughItemPopup::Type::Stone);
    if (payment == Substitute && !HoldsSubstitute()) return UINotEnoughItemPopup::Open(m_product->SubstituteItemID);
    if (payment != IAP) {
        WebRequestAPI::Purchase(m_productID, payment, std::move(onPurchased));
        return;
    }
    InAppPurchaseManager& store = InAppPurchaseManager::Instance();
    // Holds its own copies of the id and the callback, because it may run from the routine below
    // after this offer is gone.
    const auto buy = [&store, id = m_productID, onPurchased] { store.OnPurchase(id, onPurchased); };
    if (store.IsAvailableStore()) return buy();
    UIManager& screens = UIManager::Instance();  // it may be there by now
    screens.StartRoutine(screens.InitIAP(buy));
}

// Maps the product's payment type to a way of paying. Types outside the list, such as
// "advertisement", do nothing here, as films go through Watch.
void ShopOffer::Pay(OnPurchased onPurchased) const {
    using enum PurchasePaymentType;
    static constexpr std::pair<std::string_view, PurchasePaymentType> Ways[] = {
        {"iap", IAP}, {"stone", Stone}, {"bought", Bought}};
    for (const auto& [name, payment] : Ways)
        if (IsPaidWith(name)) return Pay(payment, std::move(onPurchased));
}

void ShopOffer::Watch(Place place, OnPurchased onPurchased) const {
    // Asked before the film, so that nobody watches one for nothing. Pay asks again about the busy
    // screen and availability afterwards, but no longer about the event's end, which may pass
    // during the film.
    if (IsBusy() || !IsAvailable() || TellsItIsOver()) return;
    // The offer is captured by value, since the caller's object may be gone when the film ends.
    AdvertisementManager::Instance().Watch(
        place, [offer = *this, onPurchased] { offer.Pay(PurchasePaymentType::Advertisement, onPurchased); });
}

void ShopOffer::ShowPreview() const {
    UIManager::Instance().ShowUI<UIShopItemPreviewPopup>({.m_productID = m_productID});
}

void ShopOffer::ShowGiven(const WebRequestAPI::Items& given, std::function<void()> onSeen) const {
    UIManager::Instance().ShowUI<UIShopPurchaseCompletePopup>(
        {.m_prodcutID = m_productID, .m_given = given, .m_callback = std::move(onSeen)});
}
