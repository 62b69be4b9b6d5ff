#pragma once

#include "ui/ui_base.h"

// A box, a ticket or a package that is paid with moonstones or with what stands in for them.
class UIShopItemPreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_productID = 0;
    };
};
