#pragma once

#include "ui/ui_base.h"

struct DSItem;

// Shows the whale with a decoration or a colour.
class UIWhalePreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        const DSItem* m_item = nullptr;
        int32_t m_productID = 0;  // what brings it, where it is for sale
        bool m_onlyView = false;
    };
};
