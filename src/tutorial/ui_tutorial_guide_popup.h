#pragma once

#include "ui/ui_base.h"

// The pages of a guide, to turn over.
class UITutorialGuidePopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_guideGroup;  // in the table Guide
        std::function<void()> m_callback;  // when it closes
    };
    // Where there are no pages yet, they count as read.
    static void Open(std::string guideGroup, std::function<void()> onClose);
};
