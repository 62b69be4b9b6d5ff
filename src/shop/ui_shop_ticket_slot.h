#pragma once

#include "shop/ui_shop_product_slot.h"

// A ticket: hours of gold or hearts, or some other item. Money buys it here; moonstones and what stands in for them
// do on its preview.
class UIShopTicketSlot : public UIShopProductSlot {
public:
    void OnPurchase();
    void OnSubstitute();
    void OnAdvertisement();
    void OnCreate() override;

protected:
    void Redraw() override;

private:
    void OnPresent();
};

// How much gold, or how many hearts, so many hours bring at present.
class UIShopTicketValue : public UIComponent {
public:
    enum class Type { Gold, Heart };
    int32_t Hours() const { return m_value; }
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_type, m_value)

private:
    Type m_type = Type::Gold;
    int32_t m_value = 0;
};
