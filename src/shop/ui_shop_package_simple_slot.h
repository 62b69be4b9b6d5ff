#pragma once

#include "shop/ui_shop_product_slot.h"

// A package on a row of its own, which its template names.
class UIShopPackageSimpleSlot : public UIShopProductSlot {
public:
    void OnCreate() override;
    void OnPurchase();
    void OnSubstitute();
    void OnAdvertisement();

protected:
    void Redraw() override;
};
