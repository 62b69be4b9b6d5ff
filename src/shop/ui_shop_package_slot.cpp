/*
 * Fills the large banner of a package and keeps it hidden while its product can't be had. Set and
 * OnEnable both lead to Redraw, which writes picture, contents, texts and sale time, and then
 * leaves it to ShowPrice to choose between a price and the two states of a present. A tap on the
 * banner or on its button opens the preview.
 */
#include "shop/ui_shop_package_slot.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "player/purchase_record.h"
#include "shop/package_display.h"
#include "shop/ui_shop_package_preview_popup.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIShopPackageSlot);

namespace {
constexpr int32_t ComesAgainText = 1623;
}

void UIShopPackageSlot::OnCreate() {
    UIShopProductSlot::OnCreate();
    Offers<&UIShopPackageSlot::OnPurchase>("Package");
    Offers<&UIShopPackageSlot::OnPurchase>("Btn_Purchase");
}

void UIShopPackageSlot::OnEnable() {
    // Switching itself off here comes before the base class would draw. With no product yet there
    // is nothing to ask about, and the base doesn't draw either.
    if (m_productID != 0 && !Offer().IsAvailable()) return Owner()->SetActive(false);
    UIShopProductSlot::OnEnable();
}

// One that is used again may have hidden for what it showed before.
void UIShopPackageSlot::Set(int32_t productID) {
    // The product has to be set first, since switching the slot on leads to OnEnable, which reads
    // it. A slot that is already on gets no OnEnable and so is drawn directly.
    m_productID = productID;
    if (Owner()->IsActiveSelf())
        Redraw();
    else
        Owner()->SetActive(true);
}

void UIShopPackageSlot::Redraw() {
    const auto* product = TableDataManager::GetData<DSProducts>(m_productID);
    const auto* package = TableDataManager::GetData<DSPackage>(m_productID);
    if (!product || !package) return;
    if (m_imageList.HasComponent("ValueInfo")) {
        SetActive("ValueInfo", !product->ValueText.empty());
        SetText("ValueText", product->ValueText);
    }
    PackageDisplay::ShowBanner(*this, *product, package->Banner);
    PackageDisplay::ShowContents(*this, m_productID);
    if (m_imageList.HasComponent("Items")) SetActive("Items", product->EnabledPackageList == 1);
    SetText("TitleText", Localization::GetText(package->Title_));
    SetText("DescText", Localization::GetText(package->Desc_));
    // It takes both: a product with 1 repeat and a cooldown of 0 isn't announced as coming again.
    // If the sale also has an end, that is what the text tells.
    const bool comesAgain = product->RepeatPurchases != 0 && product->RepeatPurchasesCoolDown != 0;
    SetActive("TimeInfo", !product->EndOfSale.empty() || comesAgain);
    SetText("EndOfSaleText", product->EndOfSale.empty() ? Text(ComesAgainText) : PackageDisplay::EndOfSale(*product));
    ShowPrice();
}

// What is a thank-you for the first payment is locked until then, and has no price.
void UIShopPackageSlot::ShowPrice() {
    const bool isPresent = Offer().IsPaidWith("bought");
    const bool isEarned = isPresent && !PurchaseRecord::CheckFirstPurchaseComplete(Offer().Price());
    // For a present exactly one of the two is on. For other products both go off and the purchase
    // button returns, so a slot that showed a present before carries nothing of it over.
    SetActive("Locked", isPresent && !isEarned);
    SetActive("Unlocked", isEarned);
    GetButton("Btn_Purchase")->Owner()->SetActive(!isPresent);
    if (!isPresent) Offer().ShowPrice(*this);
}

void UIShopPackageSlot::OnPurchase() { UIShopPackagePreviewPopup::Open(m_productID); }
