/*
 * Fills the places of the hall, gives the worker the sign to play, and lets the guests clap and
 * leave one after another. m_ready is raised here when all have come, and the show goes on when it
 * is down again or the worker is gone.
 */
#include "activities/sound_hall_spot.h"

#include "actors/character_ai.h"
#include "actors/character_model.h"
#include "engine/scene_object.h"
#include "workers/sound_hall_worker.h"

REGISTER_COMPONENT(SoundHallSpot);

void SoundHallSpot::OnCreate() {
    ActivitySpot::OnCreate();
    for (const auto& place : m_spots) place->SetActive(false);
}

void SoundHallSpot::SetWorker(SoundHallWorker* worker) {
    m_worker = worker;
    StartRoutine(worker->OnUpdate());
}

// Four places and two candidates make 2; nine candidates make 4, so no guest is without a place.
int SoundHallSpot::Places(size_t candidates) const { return static_cast<int>(std::min(m_spots.size(), candidates)); }

Routine SoundHallSpot::SetPreparation(Guest guest, std::vector<int32_t> route) {
    // Has to stand before the first wait, while this guest is the last one connected: the third
    // finds a size of 3 and takes place 2.
    const Ref place = m_spots[m_pairTargets.size() - 1];  // theirs, even if others are called away
    co_await Travel(guest, std::move(route));
    co_await WalkTo(guest, place->Position());
    if (!IsHere(guest)) co_return;
    guest->AI()->ResetDoingNow(true);
    CharacterBehaviorUnit::OnLookAt(guest->GetAI<CharacterAI>(), m_lookAt.Get(), false);
}

Routine SoundHallSpot::OnUpdate() {
    constexpr float Apart = 0.25f;  // seconds from one who leaves to the next
    co_await Arrival();
    m_status = Status::Performing;
    m_worker->m_ready = true;
    co_await Until([this] { return !m_worker || !m_worker->m_ready; });
    for (const Guest& guest : Guests()) {
        // Not awaited, so they overlap: the third starts to clap half a second after the first.
        StartRoutine(Leave(guest));
        co_await Seconds{Apart};
    }
    co_await Finish();
}

Routine SoundHallSpot::Leave(Guest guest) {
    co_await Show(guest, CharacterAnimationState::Clap);
    co_await GoHome(guest);
}
