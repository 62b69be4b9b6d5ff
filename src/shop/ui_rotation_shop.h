#pragma once

#include "ui/ui_base.h"

// What the shop's keeper has behind the counter today.
class UIRotationShop : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // when it is closed
    };
};
