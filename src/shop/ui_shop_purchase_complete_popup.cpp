/*
 * Lists what a purchase or a reward has brought, under the product's name or a title of the
 * caller's. OnShow and a refresh with a new argument both go through Fill, which takes over the
 * argument's callback and hands the cells found in OnCreate to ShowAll. ReportEnd runs that
 * callback when the showing ends, by closing or by being replaced.
 */
#include "shop/ui_shop_purchase_complete_popup.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIShopPurchaseCompletePopup);

namespace {
// Null for a kind of product that has no name.
const LocalizedText* NameOf(const DSProducts& product) {
    const int32_t id = product.Key();
    const auto isOf = [&](std::string_view type) { return GameUtil::IsSameWord(product.ProductType, type); };
    // The product's key also leads into the table of its kind. The row has to exist there, since
    // the address of its name is taken without a check.
    if (isOf("package")) return &TableDataManager::GetData<DSPackage>(id)->Title_;
    if (isOf("gamemoney")) return &TableDataManager::GetData<DSProducts_Gamemoney>(id)->Text_;
    if (isOf("ticket")) return &TableDataManager::GetData<DSProducts_Ticket>(id)->Title_;
    if (isOf("randombox")) return &TableDataManager::GetData<DSProducts_Randombox>(id)->Title_;
    return nullptr;
}
}  // namespace

UIShopPurchaseCompletePopup::UIArgument UIShopPurchaseCompletePopup::Sample() {
    return {.m_prodcutID = 101001, .m_given = {{3, "1500"}, {2012001, "1"}, {2, "30000"}}};
}

void UIShopPurchaseCompletePopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIShopPurchaseCompletePopup::Hide>("Btn_Close");
    m_slots = UIShopPurchaseCompleteItemSlot::Below(*Owner());
}

void UIShopPurchaseCompletePopup::OnShow() {
    UIBase::OnShow();
    Fill();
}

// Something else has come before the player had closed it.
void UIShopPurchaseCompletePopup::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(std::move(argument));
    // The callback of the showing that ends has to run before Fill puts the new one in its place,
    // or it would be lost.
    ReportEnd();
    Fill();
}

void UIShopPurchaseCompletePopup::Fill() {
    const auto argument = GetArgument<UIArgument>();
    if (!argument) return;
    m_callback = argument->m_callback;
    const DSProducts* product =
        argument->m_prodcutID == 0 ? nullptr : TableDataManager::GetData<DSProducts>(argument->m_prodcutID);
    const LocalizedText* name = product ? NameOf(*product) : nullptr;
    // The title stands in when the ID is 0, when the product has no row, and when NameOf knows no
    // name for its kind.
    SetText("NameText", name ? Localization::GetText(*name) : argument->m_title);
    UIShopPurchaseCompleteItemSlot::ShowAll(m_slots, argument->m_given, *GetButton("Btn_Close")->Owner());
}

void UIShopPurchaseCompletePopup::Hide() {
    UIBase::Hide();
    ReportEnd();
}

void UIShopPurchaseCompletePopup::ReportEnd() {
    // The member is emptied before the call, so that hiding twice, or a callback that leads back
    // here, doesn't run it a second time.
    if (const auto callback = std::exchange(m_callback, nullptr)) callback();
}
