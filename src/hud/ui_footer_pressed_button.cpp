/*
 * Sets a flag when a press has lasted long enough, so a short tap leaves it unset.
 */
#include "hud/ui_footer_pressed_button.h"

#include "engine/component_type.h"

REGISTER_COMPONENT(UIFooterPressedButton);

void UIFooterPressedButton::OnPointerDown(const PointerEvent&) {
    constexpr float Patience = 0.25f;
    // A new press starts the wait over.
    CancelCall("OnPressed");
    CallLater("OnPressed", Patience, [this] { OnPressed(); });
}

void UIFooterPressedButton::Release() {
    CancelCall("OnPressed");
    m_buttonPressed = false;
}
