#pragma once

#include "engine/component.h"
#include "engine/interface/pointer.h"
#include "engine/reflect.h"

class Button;

// The dimmed ground beside a sheet: a tap there does what a tap on its back button does, unless the ground has actions
// of its own. The second tap of a quick double tap that has opened the sheet doesn't close it again.
class TapBeside : public Component, public ClickHandler {
public:
    void OnEnable() override;
    void OnPointerClick(const PointerEvent& event) override;
    FIELDS(m_button)

private:
    Ref<Button> m_button;
    double m_opened = 0;  // Time::Running()
};
