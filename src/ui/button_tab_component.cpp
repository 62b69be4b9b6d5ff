/*
 * Swaps the images On and Off of a tab when its button becomes usable or unusable.
 */
#include "ui/button_tab_component.h"

REGISTER_COMPONENT(ButtonTabComponent);

void ButtonTabComponent::OnCreate() {
    UIComponent::OnCreate();
    OnLateFrame();
}

void ButtonTabComponent::OnLateFrame() {
    if (const std::optional<bool> usable = m_button.Changed(*this)) {
        SetActive("On", !*usable);
        SetActive("Off", *usable);
    }
}
