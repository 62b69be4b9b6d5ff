#pragma once

#include <mutex>
#include <span>
#include <vector>

class SoundClip;

// One sound as it is being played.
struct Voice {
    const SoundClip* clip = nullptr;
    double at = 0;  // samples of the clip
    float volume = 1;
    float pitch = 1;  // how many times as fast
    bool loop = false;
    bool isPlaying = false;

    // Where the last piece ended: changes of the volume are spread over the next one, and what was stopped sounds on
    // for one more, against clicks.
    float heard = 0;
    double heardAt = 0;
};

// Hears what a mixer plays, for those who measure it: in pieces of two channels in turn, on the thread that mixes.
class Ear {
public:
    virtual ~Ear() = default;
    // One voice by itself. It begins after silence, or anew.
    virtual void HearVoice(const SoundClip& clip, bool begins, std::span<const float> piece) = 0;
    // All of them together, as they leave the loudspeaker.
    virtual void HearAll(std::span<const float> piece) = 0;
};

// Adds up what is playing. The device asks for samples on a thread of its own, so everybody else touches voices within
// Change.
class Mixer {
public:
    void Add(Voice& voice);
    void Remove(Voice& voice);
    template<class F> auto Change(F&& change) const {
        const std::lock_guard lock(m_mutex);
        return change();
    }

    // Within Change, before a voice begins something else: what is heard of it fades by itself, against clicks.
    void LetGo(Voice& voice);

    // The next piece of sound, two channels in turn, from -1 to 1.
    void Mix(std::span<float> out, int rate);
    // Fades to silence, in which all voices stand still, or comes back from there.
    void SetAsleep(bool asleep);
    // The same for nobody to hear: time passes.
    void Advance(double seconds);
    // Hears from now on what is mixed; null: nobody does.
    void SetEar(Ear* ear);

private:
    void AddHeard(Voice& voice, std::span<float> out, int rate);
    void Fade(std::span<float> out, int rate);

    mutable std::mutex m_mutex;
    std::vector<Voice*> m_voices;
    std::vector<float> m_endings;  // of voices that were let go, for the next piece
    Ear* m_ear = nullptr;
    std::vector<float> m_alone;  // what it hears of one voice
    int m_rate = 0;
    bool m_isAsleep = false;
    float m_loudness = 1;
};
