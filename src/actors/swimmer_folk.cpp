/*
 * Brings a swimmer to a pool and home again. Invite switches the figure on after a random wait;
 * its stay then runs OnSwimming, which goes there, hands over to the spot for the dive, and passes
 * on to OnRetrun. Both ways share m_navigation.
 */
#include "actors/swimmer_folk.h"

#include "actors/dummy_model.h"
#include "actors/swimming_spot.h"
#include "engine/random.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(SwimmerFolk);

namespace {
using State = CharacterAnimationState;
}

void SwimmerFolk::Invite(Component& facility) {
    constexpr int Soonest = 10, Latest = 59;  // seconds
    const Ref swimmer = facility.GetInChildren<SwimmerFolk>(true);
    if (!swimmer) return;
    // One is added because the upper bound is left out: the wait is 10 to 59 seconds.
    facility.CallLater("Invite", static_cast<float>(Random::Between(Soonest, Latest + 1)), [swimmer] {
        // Asked again, as the swimmer may have been destroyed during the wait.
        if (swimmer) swimmer->Owner()->SetActive(true);
    });
}

Routine SwimmerFolk::OnSwimming(float duration) {
    SceneObject* const spot = m_spot->Owner();
    if (!FindWayFrom(*spot)) co_return;
    // The way is stored from the spot outwards. With A and B found it becomes spot, A, B: read
    // backwards it leads to the pool, read forwards in OnRetrun it leads home.
    m_navigation.push_front(spot->Position());
    m_model->PlayAnimation(State::Run, true);
    co_await Walk(Owner(), {m_navigation.rbegin(), m_navigation.rend()}, duration);
    TurnTowards(*Owner(), spot->Forward());
    co_await Seconds{0.25f};
    co_await m_spot->OnDiving(m_model);
    co_await OnRetrun(duration);
}

Routine SwimmerFolk::OnRetrun(float duration) {
    constexpr float Depth = 0.25f;  // of the water where they can stand
    const glm::vec3 edge = m_spot->Owner()->Position();
    m_model->PlayAnimation(State::Walk, true);
    Owner()->SetPosition(Owner()->Position() - glm::vec3(0, Depth, 0));
    co_await Walk(Owner(), {m_spot->m_step->Position(), edge}, 3);
    m_model->PlayAnimation(State::Run, true);
    co_await Walk(Owner(), {m_navigation.begin(), m_navigation.end()}, duration);
    co_await Leave();
}
