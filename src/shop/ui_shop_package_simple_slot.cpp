/*
 * Draws a package as a row and decides which of its buttons stands there: purchase, substitute or
 * advertisement. Redraw takes that from the product's ShopOffer. Each tap asks for a fresh offer,
 * which either pays at once and shows what was given, or opens a preview first.
 */
#include "shop/ui_shop_package_simple_slot.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "shop/package_display.h"
#include "shop/ui_shop_package_preview_popup.h"
#include "ui/late_image.h"
#include "ui/price_tag.h"

REGISTER_COMPONENT(UIShopPackageSimpleSlot);

void UIShopPackageSimpleSlot::OnCreate() {
    UIShopProductSlot::OnCreate();
    Offers<&UIShopPackageSimpleSlot::OnPurchase>("Btn_Purchase");
    Offers<&UIShopPackageSimpleSlot::OnSubstitute>("Btn_Substitute");
    Offers<&UIShopPackageSimpleSlot::OnAdvertisement>("Btn_Advertisement");
}

void UIShopPackageSimpleSlot::Redraw() {
    const auto* package = TableDataManager::GetData<DSPackage>(m_productID);
    if (!package) return;
    GetImage("Thumbnail")->Owner()->GetOrAdd<LateImage>()->Show(package->Icon);
    SetText("ItemName", Localization::GetText(package->Title_));
    PackageDisplay::ShowContents(*this, m_productID);
    const ShopOffer offer = Offer();
    offer.ShowPrice(*this);
    const bool isPaidOtherwise = offer.ShowSubstitute(*this);
    // While the product has to be waited for, this is false even for a present. The purchase
    // button then comes back, and its price is cleared further down to make room for the waiting
    // time.
    const bool isPresent = offer.IsPaidWith("advertisement") && offer.IsAvailable();
    GetButton("Btn_Purchase")->Owner()->SetActive(!isPaidOtherwise && !isPresent);
    if (m_buttonList.HasComponent("Btn_Advertisement"))
        GetButton("Btn_Advertisement")->Owner()->SetActive(!isPaidOtherwise && isPresent);
    ShowWait();
    // How long until then stands in its place.
    if (!offer.IsAvailable()) GetButton("Btn_Purchase")->Need<PriceTag>().Set(0, 0);
}

// What costs moonstones is seen first.
void UIShopPackageSimpleSlot::OnPurchase() {
    const ShopOffer offer = Offer();
    // Only who has enough stones gets the preview. With too few of them the tap goes on to Pay,
    // like the other kinds of payment.
    if (offer.IsPaidWith("stone") && !offer.LacksStones()) return UIShopPackagePreviewPopup::Open(m_productID);
    // The callback keeps its own copy of the offer and doesn't touch the slot, which may show
    // another product by the time the answer comes.
    offer.Pay([offer](const auto&, const WebRequestAPI::Items& given) { offer.ShowGiven(given); });
}

void UIShopPackageSimpleSlot::OnSubstitute() { Offer().ShowPreview(); }

// A present: no film is shown.
void UIShopPackageSimpleSlot::OnAdvertisement() {
    Offer().Pay(PurchasePaymentType::Advertisement,
                [offer = Offer()](const auto&, const WebRequestAPI::Items& given) { offer.ShowGiven(given); });
}
