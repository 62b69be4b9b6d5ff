/*
 * Shows what is in a package and takes the payment for it. Open picks the screen that a product
 * gets, and OnShow looks the product up from the argument and fills in texts, picture, contents
 * and price. ShowPrice runs again when the screen is refreshed. OnPurchase starts the payment,
 * whose answer closes this popup and opens the one that lists what was given.
 */
#include "shop/ui_shop_package_preview_popup.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "shop/package_display.h"
#include "shop/shop_offer.h"
#include "shop/ui_shop_adornment_purchase_complete_popup.h"
#include "shop/ui_shop_bonus_first_purchase.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIShopPackagePreviewPopup);

UIShopPackagePreviewPopup::UIArgument UIShopPackagePreviewPopup::Sample() { return {.m_productID = 101002}; }

void UIShopPackagePreviewPopup::Open(int32_t productID) {
    if (ShopOffer(productID).IsPaidWith("bought")) {
        UIManager::Instance().ShowUI<UIShopBonusFirstPurchase>(UIShopBonusFirstPurchase::PresentOf(productID));
        return;
    }
    // The screen is chosen by its name. Both take the same UIArgument, as the special one inherits
    // it from this class.
    const bool hasVisitor = PackageDisplay::VisitorIn(productID) != 0;
    UIManager::Instance().ShowUI(hasVisitor ? "UIShopPackageSpecialPreviewPopup" : "UIShopPackagePreviewPopup",
                                 UIArgument{.m_productID = productID});
}

void UIShopPackagePreviewPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIShopPackagePreviewPopup::Hide>("Btn_Close");
    AddClickListener<&UIShopPackagePreviewPopup::OnPurchase>("Btn_Purchase");
}

void UIShopPackagePreviewPopup::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    m_product = argument ? TableDataManager::GetData<DSProducts>(argument->m_productID) : nullptr;
    const auto* package = m_product ? RowOf<DSPackage>(m_product->Key()) : nullptr;
    // Without a row, or for a product of another kind, the popup closes itself. Past this line
    // both the product and its DSPackage row are there, and SetDisplay relies on that: it looks
    // the row up again without a check.
    if (!package || !GameUtil::IsSameWord(m_product->ProductType, "package")) return Hide();
    SetActive("LimitInfo", m_product->RepeatPurchases == 0);
    SetActive("TimeInfo", !m_product->EndOfSale.empty());
    SetText("EndOfSaleText", PackageDisplay::EndOfSale(*m_product));
    SetText("TitleText", Localization::GetText(package->Title_));
    SetText("DescText", Localization::GetText(package->Desc_));
    SetDisplay();
    PackageDisplay::ShowContents(*this, m_product->Key());
    ShowPrice();
}

// Needs m_product. Only "bought", "iap" and "stone" can be shown here, and any other kind of
// payment closes the popup. For "bought" the thank-you has to be written after the offer's own
// price, or it would be overwritten.
void UIShopPackagePreviewPopup::ShowPrice() {
    const ShopOffer offer(m_product->Key());
    const bool isPresent = offer.IsPaidWith("bought");
    if (!isPresent && !offer.IsPaidWith("iap") && !offer.IsPaidWith("stone")) return Hide();
    offer.ShowPrice(*this);
    if (isPresent) SetText("PriceText", Text(Words::ThankYou));
}

void UIShopPackagePreviewPopup::OnRefresh() {
    UIBase::OnRefresh();
    if (m_product) ShowPrice();
}

void UIShopPackagePreviewPopup::SetDisplay() {
    PackageDisplay::ShowBanner(*this, *m_product, RowOf<DSPackage>(m_product->Key())->Thumbnail);
}

void UIShopPackagePreviewPopup::OnPurchase() {
    // A tap while the popup is on its way out must not start another payment.
    if (!m_product || IsClosing()) return;
    // The answer may come when the popup is gone. So the callback holds a Ref that it checks
    // before hiding, and the product's key instead of m_product, and what was given is shown
    // either way.
    ShopOffer(m_product->Key())
        .Pay([self = Ref(this), productID = m_product->Key()](const auto&, const WebRequestAPI::Items& given) {
            if (self) self->Hide();
            UIManager::Instance().ShowUI<UIShopAdornmentPurchaseCompletePopup>({
                .m_title = Localization::GetText(RowOf<DSPackage>(productID)->Title_),
                .m_given = given,
                .m_shortcut = [] { UIManager::Instance().Hide("UIShop"); },
            });
        });
}
