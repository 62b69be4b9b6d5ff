#pragma once

#include "ui/ui_base.h"

// A screen that GameNotificationManager opens for one of its entries.
class UIGameNotificationBase : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_title;
        std::string m_toastMsg;
    };

    void OnShow() override;

protected:
    // Hides it, and tells whoever sent the message that it has been seen: once for each showing.
    void HideAndTell();
};
