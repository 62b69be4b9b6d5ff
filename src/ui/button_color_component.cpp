/*
 * Recolours the labels or images of a button once at the start and again when its usability flips;
 * a frame without a change sets no colour.
 */
#include "ui/button_color_component.h"

REGISTER_COMPONENT(ButtonTextColorComponent);
REGISTER_COMPONENT(ButtonIconColorComponent);

void ButtonTextColorComponent::OnLateFrame() {
    if (const std::optional<bool> usable = m_button.Changed(*this))
        for (const Ref<Label>& each : Texts) each->SetColor(*usable ? ActivedColor : DisabledColor);
}

void ButtonIconColorComponent::OnLateFrame() {
    if (const std::optional<bool> usable = m_button.Changed(*this))
        for (const Ref<Image>& each : Icons) each->SetColor(*usable ? ActivedColor : DisabledColor);
}
