#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animated_property.h"
#include "engine/clip.h"
#include "engine/component.h"
#include "engine/resources.h"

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
    double time = 0;  // in seconds; grows beyond the length while it loops, for weeks

    double NormalisedTime() const { return Length() > 0 ? time / Length() : 1; }
    bool IsOver() const { return (wrap == Wrap::Once || wrap == Wrap::ClampForever) && NormalisedTime() >= 1; }

private:
    friend class ClipPlayer;
    struct Binding {
        int slot = -1;  // of ClipPlayer::m_slots; -1: the object has no such thing
        size_t cursor = 0;
        glm::vec4 first{0};  // the value at time 0, which an additive clip counts from
    };
    void Fade(float weightTo, float seconds);

    std::string m_name;
    const Clip* m_clip = nullptr;
    std::unique_ptr<const Clip> m_own;  // when the clip is no resource
    std::vector<Binding> m_bindings;    // one for each track, made at the first use
    float m_fadeTo = 0;
    float m_fadeSpeed = 0;   // a second; 0: not fading
    bool m_isFresh = false;  // has not moved since it was started: events at time 0 are still to come
};

// Plays clips on its object and what is below it, by name. Several play at once while one fades into the next, or on
// layers of their own. In templates: clips=Animation/Walk,Animation/Idle default=Idle; with auto (on unless it says
// otherwise) the default clip, or else the first one, starts whenever the player is enabled.
class ClipPlayer : public Component {
public:
    static constexpr float FadeLength = 0.3f;

    // From its beginning, at once; every other clip of its layer stops. False when there is no clip of that name.
    bool Play(std::string_view name);
    bool Play();  // the default clip
    // Fades it in while the others of its layer fade out.
    bool CrossFade(std::string_view name, float seconds = FadeLength);
    // From its beginning, even if it is playing: what is seen now gives way to it.
    bool Restart(std::string_view name, float seconds = FadeLength);
    // When what plays now has ended, or so many seconds before that; at once when nothing plays.
    bool PlayQueued(std::string_view name, float fadeSeconds = 0);
    // Brings one clip to a weight and leaves the others alone.
    bool Blend(std::string_view name, float weight = 1, float seconds = FadeLength);
    void Stop();
    void Stop(std::string_view name);

    bool IsPlaying() const;
    bool IsPlaying(std::string_view name) const;

    // Poses the object as it is that many seconds into the clip, without playing it.
    bool Sample(std::string_view name, float time);
    bool Sample(float time);  // the default clip

    // The clips, in the order in which they were added. Null when there is none of that name.
    ClipState* Find(std::string_view name);
    const ClipState* Find(std::string_view name) const { return const_cast<ClipPlayer*>(this)->Find(name); }
    // In seconds; 0 for one that it doesn't have.
    float LengthOf(std::string_view name) const;
    const std::vector<std::unique_ptr<ClipState>>& States() const;
    ClipState* DefaultClip();

    // Adds a clip under its own name, or puts it in the place of the one that is there: a resource, or a copy.
    ClipState& Add(const Clip* resource);
    ClipState& Add(Clip copy);

    void OnEnable() override;
    void OnDisable() override;

    // Moves every active player on. The engine's animation phase does it.
    static void AdvanceAll(float seconds);

    FIELDS(m_clips, m_default, m_auto)

private:
    // One property that clips of this player write, and what they make of it in this frame.
    struct Slot {
        std::string target;
        std::string name;
        AnimatedProperty property;
        glm::vec4 rest{0};      // how it was found
        glm::vec4 sum{0};       // of the values of covering clips, by weight
        float weight = 0;       // of all layers that are done
        float layerWeight = 0;  // of the layer under way
        glm::vec4 added{0};     // by additive clips; a rotation starts from none
        bool hasAdded = false;
        glm::vec4 last{0};  // what was written
        glm::vec4 left{0};  // what was seen at the last restart
    };
    struct Queued {
        std::string name;
        float fade;
    };

    void Prepare() const;
    ClipState& Place(std::string_view name);
    ClipState* Start(std::string_view name);
    void Advance(float seconds);
    void AdvanceState(ClipState& state, float seconds, std::vector<ClipEvent>& due);
    void StartQueued();
    void Bind(ClipState& state);
    int FindSlot(const ClipTrack& track);
    void Pose();
    void Mix(ClipState& state, float weight);
    void Write(Slot& slot) const;
    static void StopState(ClipState& state);

    std::vector<const Clip*> m_clips;
    std::string m_default;
    bool m_auto = true;

    std::vector<std::unique_ptr<ClipState>> m_states;
    std::vector<Slot> m_slots;
    std::vector<Queued> m_queue;
    float m_leftWeight = 0;  // of what was seen at the last restart
    float m_leftSpeed = 0;   // at which that fades, a second
    bool m_isPrepared = false;
    size_t m_place = 0;  // among the players, while it is enabled
};
