#pragma once

#include "ui/ui_base.h"

struct DSNpc;

// Shows a small helper.
class UINpcPreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        const DSNpc* m_data = nullptr;
        bool m_onlyView = false;
    };
};
