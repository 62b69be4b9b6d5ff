/*
 * Behaviours that wait for, sample or start the clips of a ClipPlayer. Ending and switching off
 * are timed once by the default clip's length; sampling keeps its own time and goes round within
 * that length. Without a player or a clip the length is 0.
 */
#include "core/clip_behaviours.h"

#include "engine/clip_player.h"
#include "engine/operation.h"
#include "engine/scene_object.h"
#include "engine/time.h"

REGISTER_COMPONENT(AnimationAutoDestroyed);
REGISTER_COMPONENT(AnimationAutoDisable);
REGISTER_COMPONENT(AnimationAutoSample);
REGISTER_COMPONENT(AnimationEvent);
REGISTER_COMPONENT(PlayAnimationClip);
REGISTER_OPERATION(AnimationEvent, PlayAnimation);

namespace {
constexpr float Afterglow = 5;  // seconds that a finished object stays

// Of the default clip; 0 without one.
float LengthOf(ClipPlayer* player) {
    const ClipState* clip = player ? player->DefaultClip() : nullptr;
    return clip ? clip->Length() : 0;
}
}  // namespace

void AnimationAutoDestroyed::OnCreate() { Owner()->Destroy(LengthOf(GetInChildren<ClipPlayer>(true)) + Afterglow); }

void AnimationAutoDisable::OnEnable() {
    // A call left over from before would cut this run short.
    CancelCalls();
    CallLater("Disable", LengthOf(GetInChildren<ClipPlayer>(true)), [this] { Owner()->SetActive(false); });
}

void AnimationAutoDisable::OnDisable() {
    CancelCalls();
    Owner()->SetActive(false);
}

void AnimationAutoSample::OnCreate() { m_animation = GetInChildren<ClipPlayer>(true); }

void AnimationAutoSample::OnLateFrame() {
    const float length = LengthOf(m_animation.Get());
    // A missing player gives 0 too, so below there is one, and fmod gets no 0, which would make
    // m_time NaN.
    if (length <= 0) return;
    m_time = std::fmod(m_time + Time::Delta(), length);
    m_animation->Sample(m_time);
}

void AnimationEvent::PlayAnimation(std::string_view key) {
    if (m_animation && !key.empty()) m_animation->CrossFade(key);
}

void PlayAnimationClip::OnCreate() {
    if (!m_animation || !m_clip) return;
    // The clip is const, so its wrap is chosen on a copy.
    Clip copy = *m_clip;
    copy.wrap = m_loop ? Wrap::Loop : Wrap::Once;
    const std::string name = m_animation->Add(std::move(copy)).Name();
    m_animation->Play(name);
}
