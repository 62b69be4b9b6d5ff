/*
 * Runs an endless loop that draws between standing idle and a call with open arms, and shows the
 * staff only during the call. OnCreate has to find the staff and the effect point first, as the
 * loop uses both without a check.
 */
#include "workers/altar_worker.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(AltarWorker);

namespace {
using State = CharacterAnimationState;
}

void AltarWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_effectPoint = Owner()->Find("EffectPoint");
    m_staff = Owner()->Find("PT_SK_01");
    m_animation->m_stateNames = {{State::Idle, {{"MN_BS_00_Idle", 10000}}},
                                 {State::Walk, {{"MN_BS_00_Walk", 10000}}},
                                 {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
                                 {State::Event1, {{"NP_PR_00_OpenArms", 10000}}}};
    PlayAnimation(State::Idle, false);
}

Routine AltarWorker::OnUpdate() {
    while (true) {
        // Equal weights, 5000 of 10000 each, so several calls in a row are quite possible.
        const bool calls = LotteryLogic::Draw<bool>({{false, 5000}, {true, 5000}});
        m_staff->SetActive(calls);
        if (calls) {
            co_await OnAnimation(State::Event1);
            // Comes once the gesture has been waited for, so the cloud answers it.
            ResourceManager::SpawnEffect("Prefab/FX/FX_EN_Cloud", 5, &*m_effectPoint);
        } else {
            co_await OnAnimation(State::Idle);
        }
    }
}
