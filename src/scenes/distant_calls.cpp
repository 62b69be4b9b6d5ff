/*
 * Plays a random clip at a slightly varied pitch after each random pause.
 */
#include "scenes/distant_calls.h"

#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/sound/sound_source.h"

REGISTER_COMPONENT(DistantCalls);

Routine DistantCalls::Call() {
    auto* source = Get<SoundSource>();
    // Without a source or clips the routine ends at once, rather than waiting for nothing.
    while (source && !m_clips.empty()) {
        co_await Seconds{Random::Between(m_leastPause, m_longestPause)};
        source->SetClip(m_clips[static_cast<size_t>(Random::Between(0, static_cast<int>(m_clips.size())))]);
        source->SetPitch(Random::Between(0.92f, 1.06f));
        source->Play();
    }
}
