#pragma once

#include "ui/ui_base.h"

// What is in a package, and its price.
class UIShopPackagePreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_productID = 0;
    };
};
