#include "actors/character_ai.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/head_look_controller.h"
#include "core/layers.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"

REGISTER_COMPONENT(CharacterAI);

void CharacterAI::OnCreate() {
    CharacterBaseAI::OnCreate();
    m_lookAt = Owner()->Find("LookAt");
    m_velocity = 1;
    m_roll = 2;
    InitHeadContoller();
    m_weightTable = {{BehaviorType::Idle, 3000}, {BehaviorType::InteractionNPC, 1000}, {BehaviorType::Walk, 6000}};
}

void CharacterAI::InitHeadContoller() {
    const auto segment = [this](const char* first, const char* last, BendingSegment bending) {
        bending.firstTransform = Owner()->Find(first);
        bending.lastTransform = Owner()->Find(last);
        return bending;
    };
    const std::vector segments{
        segment("Bip001 Spine1", "Bip001 Spine2",
                {.bendingMultiplier = 0.6f, .maxAngleDifference = 10, .maxBendingAngle = 45, .responsiveness = 2}),
        segment("Bip001 Neck", "Bip001 Head",
                {.bendingMultiplier = 0.5f, .maxAngleDifference = 0, .maxBendingAngle = 10, .responsiveness = 4})};
    if (std::ranges::any_of(segments, [](const auto& each) { return !each.firstTransform || !each.lastTransform; }))
        return;
    m_headController = Owner()->GetOrAdd<HeadLookController>();
    m_headController->segments = segments;
    for (const char* name : {"Point001", "Point002"})
        if (SceneObject* joint = Owner()->Find(name)) m_headController->nonAffectedJoints.push_back({joint, 1});
    m_headController->DefaultTarget = m_headController->LookAtTarget = m_lookAt;
    m_headController->effect = 0;
}

void CharacterAI::FadeHeadLook(float effect) {
    HeadLookController* const head = m_headController.Get();
    Tweens::Kill(head, Finish::Complete);
    Tweens::Value(head->effect, effect, 1, [head](float now) { head->effect = now; }, {.of = head});
}

void CharacterAI::SetLookAt(SceneObject* target) {
    if (!m_headController || m_headController->LookAtTarget == target) return;
    m_headController->SetEnabled(true);
    m_headController->LookAtTarget = target;
    FadeHeadLook(1);
}

void CharacterAI::ResetLookAt() {
    if (!m_headController || m_headController->LookAtTarget == m_lookAt) return;
    m_headController->LookAtTarget = m_lookAt;
    DisableHeadController();
}

void CharacterAI::DisableHeadController() {
    if (m_headController) FadeHeadLook(0);
}

void CharacterAI::SetPause(bool toggle) {
    CharacterBaseAI::SetPause(toggle);
    ResetLookAt();
}

void CharacterAI::BehaviorSetting() {
    if (m_pairingMode == PairMode::Guest || !IsFocused()) return CharacterBaseAI::BehaviorSetting();
    if (m_interacting || m_owner->m_animation->IsCurrentStateType(CharacterAnimationState::Point)) return;
    CharacterBehaviorUnit::OnIdle(this, CharacterAnimationState::Focusing, false);
}

void CharacterAI::Begin(BehaviorType behavior) {
    if (behavior != BehaviorType::InteractionNPC) return CharacterBaseAI::Begin(behavior);
    const auto* resident = dynamic_cast<const CharacterModel*>(m_owner.Get());
    CharacterBaseModel* friendly = resident ? CharacterManager::Instance().Get(resident->m_friendKey) : nullptr;
    if (friendly)
        CharacterBehaviorUnit::OnInteractionNPC(this, friendly, false, {}, {});
    else
        CharacterBaseAI::Begin(BehaviorType::Idle);
}

void CharacterAI::ConnectPairing(CharacterBaseModel& target) {
    Pairing::ConnectPairing(target);
    CharacterBehaviorUnit::OnHostDecides(target.AI());
}

void CharacterAI::HostSetting(CharacterBaseModel& target) {
    CharacterBaseAI::HostSetting(target);
    target.AI()->m_pairingHost.m_hostType = HostType::CharacterAI;
}

std::vector<Collider*> CharacterAI::GetNearByTargets() const {
    std::array<Collider*, 10> near{};
    const size_t count = Physics::Overlap(Owner()->Position(), 1000, near, 1 << Layers::Inhabitants);
    std::vector<Collider*> others(near.begin(), near.begin() + count);
    std::erase_if(others, [this](const Collider* each) { return each->Owner()->Name() == Owner()->Name(); });
    return others;
}
