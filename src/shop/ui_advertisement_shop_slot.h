#pragma once

#include "common/big_int.h"
#include "ui/ui_component.h"

// An offer of the advertisement shop. It hides while it can't be had.
class UIAdvertisementShopSlot : public UIComponent {
public:
    void Set(int32_t productID);
    void OnPurchase();

    void OnCreate() override;
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_productID)

private:
    void OnPurchased(int32_t itemID, const BigInt& previous, const BigInt& increase);

    int32_t m_productID = 0;  // 0: it stays as it is
};
