/*
 * A finished tap starts a routine that shows the speech, lets the guest hop beside it and hides
 * the speech after a fixed time.
 */
#include "demo/greeter.h"

#include "engine/scene_object.h"
#include "engine/sequence.h"

REGISTER_COMPONENT(Greeter);

namespace {
constexpr float HopHeight = 0.6f;
constexpr float HopSeconds = 0.2f;
constexpr float SpeechSeconds = 2;
}  // namespace

void Greeter::OnCreate() {
    m_tap.SetTarget(Owner());
    m_tap.OnChange = [this](Gesture& tap) {
        // Greet takes the present position as the ground; a second one begun in mid-hop would
        // leave him in the air.
        if (tap.Now() == Gesture::State::Ended && !m_greeting) m_greeting = StartRoutine(Greet());
    };
}

Routine Greeter::Greet() {
    SceneObject* guest = Owner();
    const glm::vec3 ground = guest->LocalPosition();
    m_speech->SetActive(true);
    Sequence()
        .Then([=] { return Tweens::Move(guest, ground + glm::vec3(0, HopHeight, 0), HopSeconds); })
        .Then([=] { return Tweens::Move(guest, ground, HopSeconds, {.ease = Ease::InQuad}); })
        .Play({.rounds = 2, .of = guest});
    co_await Seconds{SpeechSeconds};
    m_speech->SetActive(false);
}
