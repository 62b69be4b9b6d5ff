#pragma once

#include "ui/ui_base.h"

class OpacityGroup;

// Only the sea and the whale. The way back fades while nobody touches anything.
class UILandscapeRestMode : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // when it closes
    };

    void OnCreate() override;
    void OnShow() override;
    void OnLateFrame() override;
    void Hide() override;

    FIELDS_AFTER(UIBase, m_screen)

private:
    Ref<OpacityGroup> m_screen;
    std::function<void()> m_callback;
    float m_duration = 0;  // since the last touch
};
