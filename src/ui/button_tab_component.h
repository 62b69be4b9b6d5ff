#pragma once

#include "ui/button_watch.h"
#include "ui/ui_component.h"

// A tab: its image On shows while its button is switched off, which is how the current one is marked, and Off
// otherwise.
class ButtonTabComponent : public UIComponent {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    ButtonWatch m_button;
};
