#pragma once

#include "shop/ui_shop_package_preview_popup.h"

class ModelStage;

// A package that a special visitor comes with, who stands on a turntable.
class UIShopPackageSpecialPreviewPopup : public UIShopPackagePreviewPopup {
public:
    static UIArgument Sample();
    FIELDS_AFTER(UIShopPackagePreviewPopup, m_stage)

protected:
    void SetDisplay() override;

private:
    Ref<ModelStage> m_stage;
};
