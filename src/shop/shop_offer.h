#pragma once

#include <functional>
#include <string>

#include "common/purchase_rule.h"
#include "net/given_items.h"
#include "shop/advertisement_manager.h"

class CountdownTimer;
class UIComponent;
struct DSProducts;

// A product as whatever sells it sees it: whether it can be had now, what it costs, and the ways to pay. Slots and
// previews share it. No way of paying sends what the server would refuse, and each locks the screen at once, so that
// whoever taps twice buys once.
//
//     const ShopOffer offer(m_productID);
//     offer.ShowPrice(*this);
//     ...
//     offer.Pay(PurchasePaymentType::Stone, [](const auto& previous, const auto& given) { ... });
class ShopOffer {
public:
    using OnPurchased = WebRequestAPI::OnPurchased;
    using Place = AdvertisementManager::AdvertisementType;

    explicit ShopOffer(int32_t productID);

    // None of these is true of a product that doesn't exist.
    bool IsPaidWith(std::string_view payment) const;  // "iap", "stone", "advertisement", "bought"
    bool IsAvailable() const;
    bool IsOver() const;       // only a live event sells it, and that has ended. Keys from then still open its chest
    bool LacksStones() const;  // for a price in moonstones
    bool HasSubstitute() const;
    bool HoldsSubstitute() const;  // enough of it
    // As the store tells it, for a price in money, or "…" until it has; empty for what a film brings.
    std::string Price() const;

    // The price, on Btn_Purchase.
    void ShowPrice(UIComponent& widget) const;
    // What stands in for the price, on Btn_Substitute, which shows while the player has enough of it. Answers whether
    // it does.
    bool ShowSubstitute(UIComponent& widget) const;
    // Of Btn_AdvertisementPass and Btn_Advertisement the one that the player can use, if the product can be had.
    void ShowFilm(UIComponent& widget) const;
    // RemainText: how long until it can be had again, if it can. Then onEnd.
    void ShowWait(UIComponent& widget, CountdownTimer* timer, std::function<void()> onEnd) const;

    // For buttons that lead to it: answers whether it is over, and then says so to the player.
    bool TellsItIsOver() const;
    // These do nothing for what can't be had now, and say so if it is over. The action comes once the goods are there
    // and the screen is free. Money goes to the store, all else to the server. Where moonstones are lacking, it says so
    // and where to get some.
    void Pay(PurchasePaymentType payment, OnPurchased onPurchased) const;
    // What Btn_Purchase does: pays as the product says.
    void Pay(OnPurchased onPurchased) const;
    // After a film.
    void Watch(Place place, OnPurchased onPurchased) const;

    // The preview where moonstones and what stands in for them are paid.
    void ShowPreview() const;
    // What was bought, on a screen of its own.
    void ShowGiven(const WebRequestAPI::Items& given, std::function<void()> onSeen = {}) const;

private:
    int32_t m_productID;
    const DSProducts* m_product;
};
