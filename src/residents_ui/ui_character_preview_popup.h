#pragma once

#include "ui/ui_base.h"

struct DSItem;

// Shows a resident with something to wear, a colour or a move.
class UICharacterPreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        const DSItem* m_item = nullptr;
    };
};
