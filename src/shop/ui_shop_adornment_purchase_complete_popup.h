#pragma once

#include "shop/ui_shop_purchase_complete_item_slot.h"
#include "ui/ui_base.h"

class ShopOffer;
struct DSProducts_Randombox;

// Shows what was bought where there may be things to wear among it, and leads to where they are worn. A box can be
// bought once more from here.
class UIShopAdornmentPurchaseCompletePopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_title;
        const DSProducts_Randombox* m_randombox = nullptr;
        std::vector<ServerParameter::Item> m_given;
        std::function<void()> m_shortcut;    // closes the screen that has opened this one
        std::function<void()> m_substitute;  // buy the box again, with its ticket and as usual
        std::function<void()> m_purchase;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void Shortcut();
    void OnPurchase();
    void OnSubstitute();

private:
    std::function<void()> WayToWearing(const UIArgument& argument) const;
    void ShowBuyAgain(const ShopOffer& offer);

    std::function<void()> m_shortcut, m_substitute, m_purchase;
    UIShopPurchaseCompleteItemSlot::Slots m_slots;
};
