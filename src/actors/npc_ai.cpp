#include "actors/npc_ai.h"

#include "engine/component_type.h"

REGISTER_COMPONENT(NpcAI);
REGISTER_COMPONENT(ChildAI);
REGISTER_COMPONENT(SpecialAI);
REGISTER_COMPONENT(DummyAI);

void NpcAI::SetPause(bool toggle) {
    m_pause = toggle;
    CharacterBehaviorUnit::OnIdle(this, CharacterAnimationState::Idle, false);
}

ChildAI::ChildAI() {
    m_pathType = PathPoint::PathType::Child;
    m_velocity = 0.5f;
    m_roll = 10;
    m_weightTable = {{BehaviorType::Idle, 9000}, {BehaviorType::Walk, 1000}};
}

void DummyAI::Begin(BehaviorType behavior) {
    if (behavior == BehaviorType::Idle)
        CharacterBehaviorUnit::OnIdle(this, 10, CharacterAnimationState::Idle, false);
    else
        NpcAI::Begin(behavior);
}
