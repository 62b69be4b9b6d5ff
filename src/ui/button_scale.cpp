/*
 * Shrinks a tapped button, lets it spring back and then does what the tap was for. Bounce and
 * answer are separate named tweens, so that one can be stopped without the other.
 */
#include "ui/button_scale.h"

#include "engine/interface/rect.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(ButtonScale);

namespace {
constexpr const char* Answer = "AnswerToTap";
constexpr const char* Echo = "EchoOfAnswer";
}  // namespace

void ButtonScale::OnCreate() {
    if (!m_tweenTarget) m_tweenTarget = Get<Rect>();
    // Read once, before a bounce has begun: read during one, it would keep a shrunken scale.
    if (m_tweenTarget) m_originScale = m_tweenTarget->Owner()->LocalScale();
}

void ButtonScale::DoTouchScale(std::function<void()> callback) {
    SceneObject* target = m_tweenTarget->Owner();
    Tweens::Kill(this, Finish::Stop, "Bounce");
    Tweens::Scale(target, m_clickScale, m_duration, {.name = "Bounce", .of = this, .onEnd = [=, this] {
                                                         Tweens::Scale(target, m_originScale, m_duration,
                                                                       {.name = "Bounce", .of = this});
                                                     }});
    // A second press begins the bounce anew, but what the first one does still comes.
    const auto answer = [callback = std::move(callback)] {
        constexpr float EchoSeconds = 0.1f;
        // Started before the callback, so the echo already runs when that brings something up.
        Tweens::After(EchoSeconds, {}, {.name = Echo});
        callback();
    };
    // Waits for both halves of the bounce: 0.2 seconds with a duration of 0.1.
    Tweens::After(2 * m_duration, answer, {.name = Answer, .of = this});
}

void ButtonScale::ForgetCallbacks() { Tweens::Kill(this, Finish::Stop, Answer); }

void ButtonScale::ForgetAllCallbacks() { Tweens::Kill(Answer, Finish::Stop); }

bool ButtonScale::IsAnswering() { return Tweens::IsRunning(Answer); }

bool ButtonScale::HasJustAnswered() { return Tweens::IsRunning(Echo); }

bool ButtonScale::HasToAnswer() const { return Tweens::IsRunning(this, Answer); }

void ButtonScale::OnDisable() {
    Tweens::Kill(this, Finish::Stop, "Bounce");
    // The half that would restore the scale may just have been stopped.
    if (m_tweenTarget) m_tweenTarget->Owner()->SetLocalScale(m_originScale);
}
