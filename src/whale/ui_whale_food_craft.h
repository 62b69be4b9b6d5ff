#pragma once

#include "ui/ui_base.h"

// Cooks for the whale.
class UIWhaleFoodCraft : public UIBase {
public:
    struct UIArgument : Argument {
        bool m_disableHeader = false;
        std::function<void()> m_callback;  // when it is closed
    };
};
