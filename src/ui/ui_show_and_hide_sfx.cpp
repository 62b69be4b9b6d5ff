/*
 * Looks up the sound for a screen's coming or going by its number and plays it, unless it is
 * switched off, numbered 0 or without a path.
 */
#include "ui/ui_show_and_hide_sfx.h"

#include "core/sound_manager.h"
#include "core/ui_sfx_list.h"

REGISTER_COMPONENT(UIShowAndHideSFX);

namespace {
void Play(int32_t id, bool isOff) {
    if (isOff || id == 0) return;
    if (const std::string& path = SoundManager::ButtonSFX().GetPath(id); !path.empty())
        SoundManager::Instance().PlaySFX(path);
}
}  // namespace

void UIShowAndHideSFX::OnPlayShowSFX() const { Play(m_show, m_disableShowSFX); }
void UIShowAndHideSFX::OnPlayHideSFX() const { Play(m_hide, m_disableHideSFX); }
