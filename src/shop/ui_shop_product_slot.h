#pragma once

#include "shop/shop_offer.h"
#include "ui/ui_component.h"

// The base of what sells one product on the shop's sheet. It is filled anew whenever it is switched on, so at every
// refresh, and when the product can be had again.
class UIShopProductSlot : public UIComponent {
public:
    int32_t ProductID() const { return m_productID; }

    void OnCreate() override;
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_productID)

protected:
    virtual void Redraw() = 0;

    ShopOffer Offer() const { return ShopOffer(m_productID); }
    // Binds a button if the template has it.
    template<auto method> void Offers(std::string_view button) {
        if (m_buttonList.HasComponent(button)) AddClickListener<method>(button);
    }
    // How long until it can be had again.
    void ShowWait();

    int32_t m_productID = 0;
    Ref<CountdownTimer> m_timer;  // on or below it, if it has one
};
