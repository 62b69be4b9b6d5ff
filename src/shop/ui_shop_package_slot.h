#pragma once

#include "shop/ui_shop_product_slot.h"

// The large banner of a package (style packageBanner). It stands in a carousel, or alone on another screen, whose
// template then names the product: there it hides while it can't be had, and has to be switched on again to look anew.
class UIShopPackageSlot : public UIShopProductSlot {
public:
    void Set(int32_t productID);
    void OnPurchase();

    void OnCreate() override;
    void OnEnable() override;

protected:
    void Redraw() override;

private:
    void ShowPrice();
};
