/*
 * Adapts the shared character AI to helpers, children and visitors, by how they pause, what they
 * weigh and how they begin a behavior.
 */
#include "actors/npc_ai.h"

#include "actors/character_anim.h"
#include "actors/character_base_model.h"
#include "actors/passer_by.h"
#include "engine/component_type.h"

REGISTER_COMPONENT(NpcAI);
REGISTER_COMPONENT(ChildAI);
REGISTER_COMPONENT(SpecialAI);
REGISTER_COMPONENT(DummyAI);

void NpcAI::SetPause(bool toggle) {
    m_pause = toggle;
    // This runs for both values of toggle, so the end of a pause starts with standing as well.
    CharacterBehaviorUnit::OnIdle(this, CharacterAnimationState::Idle, false);
}

void SpecialAI::StayFor(const glm::vec3& side) {
    if (m_owner->m_animation->IsCurrentStateType(CharacterAnimationState::Walk)) {
        ResetDoingNow(true);
        CharacterBehaviorUnit::OnIdle(this, CharacterAnimationState::Idle, false);
    }
    PasserBy::TurnTowards(*Owner(), side);
}

void SpecialAI::Begin(BehaviorType behavior) {
    if (!IsFocused()) return CharacterBaseAI::Begin(behavior);
    CharacterBehaviorUnit::OnTurningToMainCamera(this);
    // While the focus lasts, a walk would carry them away, so it is begun as an idle instead.
    CharacterBaseAI::Begin(behavior == BehaviorType::Walk ? BehaviorType::Idle : behavior);
}

ChildAI::ChildAI() {
    m_pathType = PathPoint::PathType::Child;
    m_velocity = 0.5f;
    m_roll = 10;
    // The weights add up to 10000, so idling has nine parts in ten.
    m_weightTable = {{BehaviorType::Idle, 9000}, {BehaviorType::Walk, 1000}};
}

void DummyAI::Begin(BehaviorType behavior) {
    if (behavior == BehaviorType::Idle)
        CharacterBehaviorUnit::OnIdle(this, 10, CharacterAnimationState::Idle, false);
    else
        NpcAI::Begin(behavior);
}
