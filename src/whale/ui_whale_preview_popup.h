#pragma once

#include "ui/ui_base.h"

struct DSItem;

// Shows the whale with a decoration or a colour.
class UIWhalePreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        const DSItem* m_item = nullptr;
        bool m_onlyView = false;
    };
};
