#pragma once

#include "engine/component.h"
#include "engine/interface/pointer.h"
#include "engine/reflect.h"

class Button;

// The dimmed ground beside a sheet: a tap there does what a tap on its back button does, unless the ground has actions
// of its own.
class TapBeside : public Component, public ClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;
    FIELDS(m_button)

private:
    Ref<Button> m_button;
};
