/*
 * Repeats a button's sound, scaling and callback every quarter of a second after a press, until
 * OnFinished cancels the call or the button stops being interactable.
 */
#include "ui/pressed_button_component.h"

#include "engine/interface/button.h"
#include "engine/scene_object.h"
#include "ui/button_scale.h"
#include "ui/ui_button_sfx.h"

REGISTER_COMPONENT(PressedButtonComponent);

void PressedButtonComponent::OnCreate() {
    m_button = GetInChildren<Button>(true);
    m_scaler = GetInChildren<ButtonScale>(true);
    m_sfx = GetInChildren<UIButtonSFX>(true);
}

void PressedButtonComponent::OnPointerDown(const PointerEvent&) {
    constexpr float Interval = 0.25f;
    // Drops the call of an earlier press first, so that two never run side by side.
    OnFinished();
    if (m_button && m_button->IsInteractable()) CallLater("OnPressed", Interval, [this] { OnPressed(); }, Interval);
}

void PressedButtonComponent::OnPressed() {
    if (!m_button || !m_button->IsInteractable()) return OnFinished();
    if (m_sfx) m_sfx->OnPlaySFX();
    if (m_scaler)
        m_scaler->DoTouchScale([this] {
            if (m_pressedCallback) m_pressedCallback();
        });
}

void PressedButtonComponent::OnFinished() { CancelCall("OnPressed"); }
