#pragma once

#include <string_view>

#include "engine/component.h"
#include "engine/reflect.h"

class ClipPlayer;
struct Clip;

// Small behaviours of objects with a ClipPlayer on or below them. Their lengths are those of its default clip.

// The object goes five seconds after its clip has ended.
class AnimationAutoDestroyed : public Component {
public:
    void OnCreate() override;
};

// Switches the object off when its clip has ended, each time it was switched on.
class AnimationAutoDisable : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
};

// Moves the clip on by hand, whatever the player itself does.
class AnimationAutoSample : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;
    FIELDS(m_time)

private:
    Ref<ClipPlayer> m_animation;
    float m_time = 0;
};

// Fades to a clip by name: for the events of other clips, and for code.
class AnimationEvent : public Component {
public:
    void PlayAnimation(std::string_view key);

    Ref<ClipPlayer> m_animation;

    FIELDS(m_animation)
};

// Brings a clip of its own and plays it, once or for ever.
class PlayAnimationClip : public Component {
public:
    void OnCreate() override;
    FIELDS(m_loop, m_animation, m_clip)

private:
    bool m_loop = false;
    Ref<ClipPlayer> m_animation;
    const Clip* m_clip = nullptr;
};
