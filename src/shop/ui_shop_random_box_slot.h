#pragma once

#include "shop/ui_shop_product_slot.h"

// A box of surprises on the shop's sheet: for a film, moonstones or tickets.
class UIShopRandomBoxSlot : public UIShopProductSlot {
public:
    void OnCreate() override;

    void OnProbability();
    void OnSubstitute();
    void OnAdvertisement();
    void OnPurchase();
    void OnAdvertisementPass();

protected:
    void Redraw() override;

private:
    WebRequestAPI::OnPurchased OpensBox() const;
    // Shows the price in tickets, also to who has too few of them. Answers whether it has one.
    bool ShowTicketPrice();
};
