#pragma once

#include "shop/ui_shop_purchase_complete_item_slot.h"
#include "ui/ui_base.h"

// Shows what was bought, or received as a reward.
class UIShopPurchaseCompletePopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_title;
        int32_t m_prodcutID = 0;  // the product whose name takes the place of the title
        std::vector<ServerParameter::Item> m_given;
        std::function<void()> m_callback;  // once for each showing, when it closes
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh(ArgumentPtr argument) override;
    void Hide() override;

private:
    void Fill();
    void ReportEnd();

    UIShopPurchaseCompleteItemSlot::Slots m_slots;
    std::function<void()> m_callback;
};
