/*
 * Seats one guest, lets them wait for a cup, drink and go home. The flags are the talk with the
 * worker: m_sit and m_drink are raised here, while m_take is only awaited and lowered. Drink holds
 * the whole stay, and OnUpdate sets the flags after it, however it ended.
 */
#include "activities/cafe_spot.h"

#include "actors/character_model.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(CafeSpot);

namespace {
using State = CharacterAnimationState;

constexpr int32_t Cup = 2051003;
constexpr float UpSeconds = 0.3f;  // who gets a cup comes up out of the cushion, and to its edge …
constexpr float Up = 0.2f;         // … by so much
constexpr float JoySeconds = 1.8f;
}  // namespace

Routine CafeSpot::SetPreparation(Guest guest, std::vector<int32_t> route) {
    // Lowered when the next guest is called, so m_drink of the last show stays up until then.
    m_take = m_sit = m_drink = false;
    co_await Travel(guest, std::move(route));
    co_await WalkTo(guest, Owner()->Position());
    // WalkTo is content with being near and leaves them facing anywhere; this puts them exactly on
    // the seat.
    if (IsHere(guest)) Put(*guest, *Owner());
}

Routine CafeSpot::OnUpdate() {
    co_await Arrival();
    for (const Guest& guest : Guests()) {
        co_await Drink(guest);
        // Reached also when Drink broke off, so the worker is not left waiting for a guest who has
        // gone.
        m_sit = false;
        m_drink = true;
        StartRoutine(GoHome(guest));
    }
    co_await Finish();
}

Routine CafeSpot::Drink(Guest guest) {
    co_await Show(guest, State::Sit, State::Sit_Idle);
    m_sit = IsHere(guest);
    co_await Until([this, guest] { return m_take || !IsHere(guest); });
    if (!IsHere(guest)) co_return;
    if (const auto* cup = TableDataManager::GetData<DSCharacter_Prop>(Cup)) guest->SetTemporaryProp(*cup);
    // Reckoned from the seat and not from the guest: 0.2 up and 0.2 forward. It is not awaited, so
    // they drink while they rise.
    Tweens::MoveInWorld(guest->Owner(), Owner()->Position() + (Owner()->Up() + Owner()->Forward()) * Up, UpSeconds);
    co_await Show(guest, State::Sit_Drink, State::Sit_Idle);
    if (!IsHere(guest)) co_return;
    // Takes the cup away again. Who is called away before this loses it in CallAway.
    guest->InitProp();
    ResourceManager::SpawnEffect("Prefab/FX/Hearts", JoySeconds, guest->Owner());
    co_await Show(guest, State::Stand);
}
