#pragma once

#include "shop/shop_offer.h"
#include "ui/ui_base.h"

struct DSProducts;

// A box, a ticket or a package that is paid with moonstones or with what stands in for them.
class UIShopItemPreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_productID = 0;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void Set();

    void OnPurchase();
    void OnSubstitute();
    void OnAdvertisement();
    void OnAdvertisementPass();

private:
    using Items = WebRequestAPI::Items;
    void ShowGoods();
    void ShowGain(int32_t itemID, int32_t value);
    void ShowButtons();
    // What is done once the goods are there.
    ShopOffer::OnPurchased Completed();
    void OnPurchaseCompleted(const std::string& productType, const Items& previous, const Items& given);
    void OnTicket();

    const DSProducts* m_product = nullptr;
};
