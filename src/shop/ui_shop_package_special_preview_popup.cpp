/*
 * Puts the package's visitor on a model stage where the parent popup shows a banner. The rest,
 * from texts to payment, is inherited. SetDisplay is called by the parent's OnShow, once m_product
 * is known to be a package.
 */
#include "shop/ui_shop_package_special_preview_popup.h"

#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/clip_player.h"
#include "shop/package_display.h"
#include "ui/model_stage.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIShopPackageSpecialPreviewPopup);

UIShopPackageSpecialPreviewPopup::UIArgument UIShopPackageSpecialPreviewPopup::Sample() {
    return {.m_productID = 103004};
}

void UIShopPackageSpecialPreviewPopup::SetDisplay() {
    // Cleared before anything can return, so that the visitor of the last package doesn't stay on
    // the stage.
    m_stage->Clear();
    const int32_t visitor = PackageDisplay::VisitorIn(m_product->Key());
    if (visitor == 0) return;
    if (SceneObject* model = m_stage->Show(TableDataManager::GetData<DSSpecial>(visitor)->Model + "_Display"))
        if (ClipState* clip = model->Need<ClipPlayer>().DefaultClip()) clip->wrap = Wrap::Loop;
}
