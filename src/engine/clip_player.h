#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animated_property.h"
#include "engine/clip.h"
#include "engine/component.h"

class ClipPlayer;

// How a player plays one of its clips. Change any of it at any time.
class ClipState {
public:
    const std::string& Name() const { return m_name; }
    const Clip& Source() const { return *m_clip; }
    float Length() const { return m_clip->length; }

    float speed = 1;
    Wrap wrap = Wrap::Once;
    int layer = 0;          // a higher layer covers those below it, by its weight
    bool additive = false;  // adds what it changes since its first frame instead of covering
    bool enabled = false;   // it plays, or holds its pose at speed 0
    float weight = 0;
    float time = 0;  // in seconds; grows beyond the length while it loops

    float NormalisedTime() const { return Length() > 0 ? time / Length() : 1; }
    void SetNormalisedTime(float share) { time = share * Length(); }
    bool IsOver() const { return (wrap == Wrap::Once || wrap == Wrap::ClampForever) && NormalisedTime() >= 1; }

private:
    friend class ClipPlayer;
    struct Binding {
        uint32_t slot;  // of ClipPlayer::m_slots
        size_t cursor = 0;
    };

    std::string m_name;
    std::shared_ptr<const Clip> m_clip;
    std::vector<Binding> m_bindings;  // one for each track, made at the first use
    bool m_bound = false;
    float m_fadeTo = 0;     // the weight it goes to
    float m_fadeSpeed = 0;  // a second; 0: not fading
    bool m_stopAfterFade = false;
};

// Plays clips on its object and what is below it, by name. Several play at once while one fades into the next, or on
// layers of their own. In templates: clips=Animation/Walk,Animation/Idle default=Idle auto=on.
class ClipPlayer : public Component {
public:
    static constexpr float FadeLength = 0.3f;

    // From its beginning, at once; every other clip of its layer stops. False when there is no clip of that name.
    bool Play(std::string_view name);
    bool Play();  // the default clip
    // Fades it in while the others of its layer fade out.
    bool CrossFade(std::string_view name, float seconds = FadeLength);
    // After the one that plays now has ended (at once when none does, or when that one never ends by itself: never).
    bool PlayQueued(std::string_view name, float fadeSeconds = 0);
    // Brings one clip to a weight and leaves the others alone.
    bool Blend(std::string_view name, float weight = 1, float seconds = FadeLength);
    void Stop();
    void Stop(std::string_view name);

    bool IsPlaying() const;
    bool IsPlaying(std::string_view name) const;

    // Poses the object as it is that many seconds into the clip, without playing it.
    bool Sample(std::string_view name, float time);

    // The clips, in the order in which they were added. Null when there is none of that name.
    ClipState* Find(std::string_view name);
    const ClipState* Find(std::string_view name) const { return const_cast<ClipPlayer*>(this)->Find(name); }
    const std::vector<std::unique_ptr<ClipState>>& States() const { return m_states; }
    ClipState* DefaultClip();
    void SetDefaultClip(std::string_view name) { m_default = name; }

    // Adds a clip, or puts it in the place of the one of that name.
    ClipState& Add(std::shared_ptr<const Clip> clip, std::string_view name = {});
    ClipState& Add(Clip clip);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    // Moves every active player on. The engine's animation phase does it.
    static void AdvanceAll(float seconds);

    FIELDS(m_clips, m_default, m_auto)

private:
    // One property that clips of this player write, and what they make of it in this frame.
    struct Slot {
        AnimatedProperty property;
        std::string key;
        glm::vec4 sum{0};
        glm::vec4 added{0};
        float weight = 0;
        float layerWeight = 0;
        bool hasAdded = false;
    };

    void Advance(float seconds);
    void AdvanceState(ClipState& state, float seconds);
    void RunEvents(ClipState& state, float from, float to);
    void Bind(ClipState& state);
    void Pose();
    void Mix(ClipState& state, float weight);
    void StopState(ClipState& state);

    std::vector<std::string> m_clips;  // resource paths
    std::string m_default;
    bool m_auto = true;  // plays the default clip whenever it is enabled

    std::vector<std::unique_ptr<ClipState>> m_states;
    std::vector<Slot> m_slots;
    struct Queued {
        std::string name;
        float fade;
    };
    std::vector<Queued> m_queue;
};
