#pragma once

#include "shop/ui_shop_product_slot.h"
#include "ui/ui_base.h"

// A crate of bottles on the same beach, which films open some times a day.
class UILootingShop : public UIBase {
public:
    void OnCreate() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
};

class UILootingShopProductSlot : public UIShopProductSlot {
public:
    void OnCreate() override;
    void OnEnable() override;

protected:
    void Redraw() override;

private:
    void CountToReset();
    void CompleteTimer();
    void Buy(const std::function<void(const ShopOffer&, ShopOffer::OnPurchased)>& pay);
    void OnAdvertisementPass();
    void OnAdvertisement();
};
