#pragma once

#include "ui/ui_base.h"

struct DSProducts;

// What is in a package, and its price.
class UIShopPackagePreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_productID = 0;
    };
    static UIArgument Sample();

    // The screen that suits it: visitors are seen themselves, and the thank-you for a first payment has its own.
    static void Open(int32_t productID);

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void OnPurchase();

protected:
    // The picture of what is sold.
    virtual void SetDisplay();

    const DSProducts* m_product = nullptr;

private:
    void ShowPrice();
};
