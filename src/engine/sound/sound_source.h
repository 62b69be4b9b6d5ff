#pragma once

#include <string>

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/resources.h"
#include "engine/sound/mixer.h"

class SoundClip;
class SoundGroup;

// Plays one clip at a time. Stops when its object is switched off.
class SoundSource : public Component {
public:
    SoundSource();
    ~SoundSource() override;

    const SoundClip* Clip() const { return m_clip; }
    void SetClip(const SoundClip* clip);  // another one than before ends what is playing
    float Volume() const { return m_volume; }
    void SetVolume(float volume) { m_volume = volume; }
    void SetPitch(float pitch) { m_pitch = pitch; }  // how many times as fast
    bool IsLooping() const { return m_loop; }
    void SetLooping(bool loop) { m_loop = loop; }
    const std::string& Group() const { return m_group; }  // a SoundGroup's name; none: only its own volume counts
    void SetGroup(std::string group) { m_group = std::move(group); }

    // From where it stands: the start, where it was paused, or the time that was set. One that is playing starts anew.
    void Play();
    void Pause();
    void Stop();
    bool IsPlaying() const;
    // Seconds of the clip.
    double PlayTime() const;
    void SetPlayTime(double seconds);

    void OnEnable() override;
    void OnDisable() override { Stop(); }

    // Hand the fields of all sources to the mixer; clips and tweens change them every frame. And make the clips that
    // play heard, or wait until they can be.
    static void ApplyAll();
    static void PrepareAll();
    static void AwaitAll();

    FIELDS(m_clip, m_volume, m_pitch, m_loop, m_group, m_playOnEnable)

private:
    void Apply();

    const SoundClip* m_clip = nullptr;
    float m_volume = 1;
    float m_pitch = 1;
    bool m_loop = false;
    std::string m_group;
    bool m_playOnEnable = false;
    Voice m_voice;
};
