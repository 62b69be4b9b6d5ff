#pragma once

#include "shop/ui_shop_product_slot.h"

// Moonstones: for money, for a film, or the gift of the day, which comes free at first and then for films.
class UIShopGameMoneySlot : public UIShopProductSlot {
public:
    void OnPurchase();
    void OnAdvertisement();
    void OnAdvertisementPass();
    void OnDailyGift();
    void OnCreate() override;

protected:
    void Redraw() override;

private:
    bool IsDailyGift() const;
    bool BeginsDay();
    void ShowDailyGift();
    void WaitForMidnight();
    void CompleteTimer();
    ShopOffer::OnPurchased Show() const;
};
