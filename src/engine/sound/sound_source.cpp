/*
 * Drives one voice in the mixer for each source. Settings wait in the source until Apply copies
 * them to the voice, and Play, Pause and Stop touch the voice only inside the mixer's Change.
 * Living sources stand in one list, which the static calls walk to hand over fields and to start
 * or await decoding.
 */
#include "engine/sound/sound_source.h"

#include "engine/scene_object.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_clip.h"

REGISTER_COMPONENT(SoundSource);

namespace {
std::vector<SoundSource*> s_sources;
}

SoundSource::SoundSource() {
    s_sources.push_back(this);
    Sound::TheMixer().Add(m_voice);
}

SoundSource::~SoundSource() {
    Sound::TheMixer().Remove(m_voice);
    std::erase(s_sources, this);
}

void SoundSource::SetClip(const SoundClip* clip) {
    // Stops before the clip changes: PlayTime divides by the new clip's rate, which would misread
    // a position left from the old one.
    if (clip != m_clip) Stop();
    m_clip = clip;
}

void SoundSource::Apply() {
    const float volume = std::max(0.0f, m_volume) * (m_group.empty() ? 1.0f : Sound::Group(m_group).Volume());
    Sound::TheMixer().Change([&] {
        m_voice.volume = volume;
        m_voice.pitch = std::max(0.0f, m_pitch);
        m_voice.loop = m_loop;
    });
}

void SoundSource::Play() {
    if (!m_clip || !IsActive()) return;
    if (Sound::IsHeard()) m_clip->Prepare();
    Apply();
    Sound::TheMixer().Change([&] {
        Sound::TheMixer().LetGo(m_voice);
        // The same clip after a pause keeps its position; a playing voice or another clip starts
        // at 0.
        if (m_voice.clip != m_clip || m_voice.isPlaying) m_voice.at = 0;
        m_voice.clip = m_clip;
        m_voice.isPlaying = true;
    });
}

void SoundSource::Pause() {
    Sound::TheMixer().Change([&] { m_voice.isPlaying = false; });
}

void SoundSource::Stop() {
    Sound::TheMixer().Change([&] {
        m_voice.isPlaying = false;
        m_voice.at = 0;
    });
}

bool SoundSource::IsPlaying() const {
    return Sound::TheMixer().Change([&] { return m_voice.isPlaying; });
}

double SoundSource::PlayTime() const {
    if (!m_clip) return 0;
    return Sound::TheMixer().Change([&] { return m_voice.at / m_clip->Rate(); });
}

void SoundSource::SetPlayTime(double seconds) {
    if (!m_clip) return;
    // Positions count samples of one channel: 2 seconds at a rate of 44100 are 88200.
    const double at = std::clamp(seconds, 0.0, m_clip->Length()) * m_clip->Rate();
    Sound::TheMixer().Change([&] {
        Sound::TheMixer().LetGo(m_voice);
        m_voice.clip = m_clip;
        m_voice.at = at;
    });
}

void SoundSource::OnEnable() {
    if (m_playOnEnable) Play();
}

void SoundSource::ApplyAll() {
    for (SoundSource* source : s_sources) source->Apply();
}

void SoundSource::PrepareAll() {
    for (const SoundSource* source : s_sources)
        if (source->m_clip && source->IsPlaying()) source->m_clip->Prepare();
}

void SoundSource::AwaitAll() {
    // Await needs a clip that was prepared, and Play skips that while nothing is heard.
    PrepareAll();
    for (const SoundSource* source : s_sources)
        if (source->m_clip && source->IsPlaying()) source->m_clip->Await(source->m_clip->SampleCount());
}
