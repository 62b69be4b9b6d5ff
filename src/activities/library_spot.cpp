/*
 * Leads a guest through the door to the book, shows a tale for the length of one idle clip, and
 * sends them back the same way.
 */
#include "activities/library_spot.h"

#include "actors/character_model.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(LibrarySpot);

Routine LibrarySpot::SetPreparation(Guest guest, std::vector<int32_t> route) {
    co_await Travel(guest, std::move(route));
    co_await WalkTo(guest, m_gate->Position());
    co_await WalkTo(guest, Owner()->Position());
    co_await Turn(guest, Owner()->Forward());
}

Routine LibrarySpot::OnUpdate() {
    co_await Arrival();
    for (const Guest& guest : Guests()) {
        const Ref tale = ResourceManager::SpawnEffect("Prefab/FX/Tale", 0, Owner());
        // This clip is the measure of the stay; it ends early if the guest is called away, and the
        // tale goes then too.
        co_await Show(guest, CharacterAnimationState::Idle);
        tale->Destroy();
        // Not awaited: Finish waits until GoHome has disconnected them.
        StartRoutine(Leave(guest));
    }
    co_await Finish();
}

Routine LibrarySpot::Leave(Guest guest) {
    co_await WalkTo(guest, m_gate->Position());
    co_await GoHome(guest);
}
