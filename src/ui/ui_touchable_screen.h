#pragma once

#include "ui/ui_base.h"

// Waits for a tap anywhere: "tap to go on". For its first two seconds it takes none.
class UITouchableScreen : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;
    };

    void OnCreate() override;
    void OnShow() override;
    bool AndroidFunc_GoBack() override;

private:
    void OnTouch();
};
