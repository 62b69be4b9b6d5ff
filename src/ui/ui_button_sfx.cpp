/*
 * Turns the sound's number into a path at creation, and plays that path unless the button is
 * disabled or the path empty.
 */
#include "ui/ui_button_sfx.h"

#include "core/sound_manager.h"
#include "core/ui_sfx_list.h"

REGISTER_COMPONENT(UIButtonSFX);

void UIButtonSFX::SetSFX() {
    m_disabled |= m_id == 0;
    if (!m_disabled) m_path = SoundManager::ButtonSFX().GetPath(m_id);
}

void UIButtonSFX::OnPlaySFX() const {
    if (!m_disabled && !m_path.empty()) SoundManager::Instance().PlaySFX(m_path);
}
