#pragma once

#include "ui/ui_base.h"

// The collection of all residents.
class UICharacterBookMarkPopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // when it closes
    };
};
