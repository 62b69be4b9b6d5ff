/*
 * A shop screen that hides by way of the hub, and its product slot, where a tap lands in
 * OnPurchase and the buying itself follows in Purchase.
 */
#pragma once

#include "events/ui_sea_floor.h"
#include "shop/ui_shop_product_slot.h"

// Coral keys, ripe for the picking, so often a day.
class UISurpriseShop : public UISeaFloor {
public:
    void OnCreate() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void Hide() override { HideForHub(); }
    void OnHide() override;
};

class UISurpriseShopProductSlot : public UIShopProductSlot {
public:
    void OnCreate() override;
    void OnEnable() override;

protected:
    void Redraw() override;

private:
    void OnPurchase();
    void Purchase();
};
