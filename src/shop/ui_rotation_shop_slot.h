#pragma once

#include "ui/ui_component.h"

struct DSItem;
struct DSPackage_Setting;
struct DSRotation_Shop_Setting;

// One offer on the counter of the corner shop.
class UIRotationShopSlot : public UIComponent {
public:
    void OnCreate() override;
    void Set(int32_t index, const DSRotation_Shop_Setting& setting);

private:
    // The offer of a place. It goes on when the row is used for another one.
    struct Deal {
        int32_t index = 0;
        const DSRotation_Shop_Setting* setting = nullptr;

        bool IsFree() const;  // for a film or a pass
        int32_t Currency() const;
        const DSPackage_Setting* Goods() const;
        bool IsOnSale() const;
        bool CanPay() const;
        void AskAndThen(std::function<void()> go) const;
        void Buy() const;
    };

    void OnPreview();
    void OnPurchase();
    void OnAdvertisement();

    Deal m_deal;
};
