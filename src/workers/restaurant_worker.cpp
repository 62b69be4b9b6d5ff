/*
 * Keeps a cook stirring, with a break for tasting and salting by weight 1000 against 9000. There
 * are no clips for walking or turning, and the loop in OnUpdate plays on the spot.
 */
#include "workers/restaurant_worker.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(RestaurantWorker);

namespace {
using State = CharacterAnimationState;

constexpr State Taste = State::Event1, Salt = State::Event2;
}  // namespace

void RestaurantWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_effectPoint = Owner()->Find("EffectPoint");
    m_animation->m_stateNames = {{State::Idle, {{"NP_CO_00_Stir", 10000}}},
                                 {Taste, {{"NP_CO_00_Taste", 10000}}},
                                 {Salt, {{"NP_CO_00_Spray", 10000}}}};
    PlayAnimation(State::Idle, false);
}

Routine RestaurantWorker::OnUpdate() {
    while (true) {
        if (LotteryLogic::Draw<bool>({{false, 9000}, {true, 1000}})) {
            co_await OnAnimation(Taste);
            // Spawned before the salting clip is awaited, so that the salt falls during the
            // gesture and not after it.
            ResourceManager::SpawnEffect("Prefab/FX/FX_CH_Solt", 10, &*m_effectPoint);
            co_await OnAnimation(Salt);
        } else {
            co_await OnAnimation(State::Idle);
        }
    }
}
