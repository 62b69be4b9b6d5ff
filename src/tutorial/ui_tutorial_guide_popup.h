#pragma once

#include "ui/ui_base.h"

// The pages of a guide, to turn over.
class UITutorialGuidePopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_guideGroup;  // in the table Guide
        std::function<void()> m_callback;  // when it closes
    };
};
