/*
 * Plays one clip of its list through the SoundManager, and does nothing when no manager exists.
 */
#include "core/play_sfx.h"

#include "core/sound_manager.h"
#include "engine/operation.h"
#include "engine/sound/sound_clip.h"

REGISTER_COMPONENT(PlaySfx);
REGISTER_OPERATION(PlaySfx, PlaySFX);

void PlaySfx::PlaySFX(int32_t index) {
    // A negative index becomes a huge number here, so the one comparison with the size turns it
    // away too.
    const auto i = static_cast<size_t>(index);
    if (SoundManager::IsInstaniated() && i < m_clips.size()) SoundManager::Instance().PlaySFX(m_clips[i]);
}
