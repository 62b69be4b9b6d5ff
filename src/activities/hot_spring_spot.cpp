/*
 * Takes one guest through the bath house onto the board, waits for a push, and brings them out by
 * the door. The guest is hidden on the way in and again before coming out, and is moved while out
 * of sight. Bathe runs the steps in order and shares m_stay and m_push with the worker. During the
 * dive the body hangs below the clip's "Diver" and must be taken off it afterwards.
 */
#include "activities/hot_spring_spot.h"

#include "actors/character_animation_event.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "engine/clip_player.h"
#include "engine/scene_object.h"
#include "workers/hot_spring_worker.h"

REGISTER_COMPONENT(HotSpringSpot);

namespace {
constexpr float InsideSeconds = 1;
}

// Keeps the first alone, so when that one has no route nobody else is tried in this round.
std::vector<CharacterModel*> HotSpringSpot::Candidates() const {
    auto candidates = ActivitySpot::Candidates();
    if (candidates.size() > 1) candidates.resize(1);
    return candidates;
}

Routine HotSpringSpot::SetPreparation(Guest guest, std::vector<int32_t> route) {
    co_await Travel(guest, std::move(route));
}

Routine HotSpringSpot::OnUpdate() {
    m_stay = m_push = false;
    // Puts the board back to the start of its clip, where the last dive left it at the end.
    m_diving->Sample(Owner()->Name(), 0);
    co_await Arrival();
    m_status = Status::Performing;
    for (const Guest& guest : Guests()) co_await Bathe(guest);
    co_await Finish();
    m_stay = m_push = false;
}

Routine HotSpringSpot::Bathe(Guest guest) {
    co_await GoInside(guest);
    if (IsHere(guest)) {
        // Moved first and shown afterwards, so the jump from door to floor is not seen.
        Put(*guest, *m_floorSpot);
        guest->Owner()->SetActive(true);
    }
    for (const auto& step : m_divingWay) co_await Stride(guest, step->Position());
    if (!IsHere(guest) || m_divingWay.empty()) co_return;
    co_await Turn(guest, m_divingWay.back()->Forward());
    CharacterBehaviorUnit::OnIdle(guest->AI(), CharacterAnimationState::Idle, false);
    m_stay = true;
    // A worker who is gone counts like a push; otherwise the guest would stand there for ever.
    co_await Until([this, guest] { return m_push || !m_worker || !IsHere(guest); });
    m_stay = m_push = false;
    co_await Dive(guest);
    co_await ComeOut(guest);
}

Routine HotSpringSpot::GoInside(Guest guest) {
    co_await WalkTo(guest, m_gateSpot->Position());
    co_await Stride(guest, m_doorSpot->Position());
    if (!IsHere(guest)) co_return;
    // CallAway shows them again if it comes within the second that follows, and Bathe then leaves
    // them alone.
    guest->Owner()->SetActive(false);
    co_await Seconds{InsideSeconds};
}

Routine HotSpringSpot::Dive(Guest guest) {
    if (!IsHere(guest)) co_return;
    guest->AI()->ResetDoingNow(true);
    Ref(m_diving->Get<CharacterAnimationEvent>())->m_character = guest.Get();
    // The clip moves the diver, and the body goes with it.
    guest->Owner()->SetParent(m_diving->Owner()->Find("Diver"));
    m_diving->Play(Owner()->Name());
    co_await Until([this, guest] { return !IsHere(guest) || !m_diving->IsPlaying(Owner()->Name()); });
    // Emptied whether they dived to the end or were called away, so the events do not keep hold of
    // a former guest.
    Ref(m_diving->Get<CharacterAnimationEvent>())->m_character = {};
}

Routine HotSpringSpot::ComeOut(Guest guest) {
    if (!IsHere(guest)) co_return;
    // Comes before Put: left below the diver, they would be moved by the board's next clip.
    guest->Owner()->SetParent(CharacterManager::Instance().Owner());
    guest->Owner()->SetActive(false);
    Put(*guest, *m_doorSpot);
    co_await Seconds{InsideSeconds};
    if (!IsHere(guest)) co_return;
    guest->Owner()->SetActive(true);
    guest->PlayAnimation(CharacterAnimationState::Idle, true);
    co_await Stride(guest, m_gateSpot->Position());
    co_await GoHome(guest);
}
