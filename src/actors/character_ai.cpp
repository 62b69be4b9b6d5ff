/*
 * Adds to the common routine what residents do towards the player, their friends and their energy.
 * BehaviorSetting is asked when nothing is left to do: energy comes first, then the camera's
 * attention, and only then the weighted choice of the base class. Looking at the player drops the
 * queue and sets the interacting flag, which holds back that choice while the camera is on them,
 * until LeavePlayer clears it. The head is steered apart from this, by a target and an effect that
 * fades between 0 and 1.
 */
#include "actors/character_ai.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/head_look_controller.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "core/mono_scheduler.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "net/server_sync_time.h"

REGISTER_COMPONENT(CharacterAI);

void CharacterAI::OnCreate() {
    CharacterBaseAI::OnCreate();
    m_lookAt = Owner()->Find("LookAt");
    m_velocity = 1;
    m_roll = 2;
    InitHeadContoller();
    // The weights add up to 10000, so 30% idle, 10% meet a friend and 60% walk. Without a friend
    // who can come, the 10% become idling as well.
    m_weightTable = {{BehaviorType::Idle, 3000}, {BehaviorType::InteractionNPC, 1000}, {BehaviorType::Walk, 6000}};
}

void CharacterAI::InitHeadContoller() { m_headController = HeadLookController::FitTo(*Owner(), m_lookAt.Get()); }

void CharacterAI::FadeHeadLook(float effect) {
    HeadLookController* const head = &*m_headController;
    // The head is the key of its fade. An earlier one has to end first, or two would write the
    // same effect.
    Tweens::Kill(head, Finish::Complete);
    Tweens::Value(head->effect, effect, 1, [head](float now) { head->effect = now; }, {.of = head});
}

void CharacterAI::SetLookAt(SceneObject* target) {
    // Asking again for the same target changes nothing, so repeated calls don't start the fade
    // anew.
    if (!m_headController || m_headController->LookAtTarget == target) return;
    m_headController->SetEnabled(true);
    m_headController->LookAtTarget = target;
    FadeHeadLook(1);
}

void CharacterAI::ResetLookAt() {
    if (!m_headController || m_headController->LookAtTarget == m_lookAt) return;
    m_headController->LookAtTarget = m_lookAt;
    // Only the effect fades out here. The controller itself stays enabled, and SetLookAt fades it
    // in again.
    DisableHeadController();
}

void CharacterAI::DisableHeadController() {
    if (m_headController) FadeHeadLook(0);
}

// Who has stepped aside for somebody stays there, and doesn't slip back into them.
void CharacterAI::StayAside() {
    if (!m_owner || !m_owner->m_animation) return;
    SceneObject* const figure = m_owner->m_animation->Owner();
    const glm::quat direction = figure->Rotation();
    // The body moves to where the figure is seen, then the figure's own offset is cleared. With
    // the body at 10 and the figure 1 beside it, both end at 11, and nothing jumps on the screen.
    Owner()->SetPosition(figure->Position());
    Owner()->SetRotation(direction);
    figure->SetLocalPosition(glm::vec3(0));
    figure->SetLocalRotation(glm::identity<glm::quat>());
}

void CharacterAI::TurnToPlayer(bool waves) {
    StayAside();
    // This has to come before the look at the camera, since it would drop anything already queued
    // for it.
    ResetDoingNow(true);
    SetInteracting(true);
    CharacterBehaviorUnit::OnLookAtMainCamera(this, waves, true);
}

void CharacterAI::ShowFront(bool atOnce) {
    constexpr float Seconds = 0.3f;
    const glm::quat front = CameraManager::Instance().m_worldCamera->FrontAt(Owner()->Position());
    if (atOnce)
        Owner()->SetRotation(front);
    else
        Tweens::TurnInWorld(Owner(), front, Seconds);
}

void CharacterAI::GlanceAtPlayer(int32_t seconds) {
    // An earlier glance must end before the new look begins, because its end clears the
    // interacting flag that TurnToPlayer sets.
    EndGlance();
    TurnToPlayer();
    m_glance = SceneObject::Create("Glance", Owner())->Add<MonoScheduler>();
    m_glance->RegisterScheduler([end = Now().AddSeconds(seconds)] { return Now() >= end; });
    m_glance->OnStart({}, {}, [this](AppSchedulerUnitBase*) { EndGlance(); });
}

void CharacterAI::EndGlance() {
    // Without a glance nothing happens, so a longer look keeps its interacting flag when this is
    // called to be sure.
    if (!m_glance) return;
    m_glance->Owner()->Destroy();
    m_glance = nullptr;
    LeavePlayer();
}

void CharacterAI::SetPause(bool toggle) {
    CharacterBaseAI::SetPause(toggle);
    // The head goes back both when the pause begins and when it ends.
    ResetLookAt();
}

// Without any energy they have time for nothing else, whatever they do at the moment.
bool CharacterAI::Interactable() const {
    const CharacterPhotosynthesisUpdater* energy = Energy();
    return CharacterBaseAI::Interactable() && !(energy && energy->IsCharging());
}

CharacterPhotosynthesisUpdater* CharacterAI::Energy() const {
    const auto* resident = dynamic_cast<const CharacterModel*>(m_owner.Get());
    return resident ? resident->m_photosynthesisUpdater.Get() : nullptr;
}

void CharacterAI::BehaviorSetting() {
    // Something may have woken them too early.
    if (CharacterPhotosynthesisUpdater* energy = Energy(); energy && energy->GatherLight()) return;
    if (m_pairingMode == PairMode::Guest || !IsFocused()) return CharacterBaseAI::BehaviorSetting();
    // Nothing is chosen here, so the queue stays empty and the question returns with the next
    // tick, until the player leaves or the pointing ends.
    if (m_interacting || m_owner->m_animation->IsCurrentStateType(CharacterAnimationState::Point)) return;
    CharacterBehaviorUnit::OnIdle(this, CharacterAnimationState::Focusing, false);
}

void CharacterAI::Begin(BehaviorType behavior) {
    // Only meetings are settled here. They need a friend who is present and agrees to meet,
    // otherwise the resident idles.
    if (behavior != BehaviorType::InteractionNPC) return CharacterBaseAI::Begin(behavior);
    const auto* resident = dynamic_cast<const CharacterModel*>(m_owner.Get());
    CharacterBaseModel* friendly = resident ? CharacterManager::Instance().Get(resident->m_friendKey) : nullptr;
    // Not every friend can keep up.
    if (friendly && CharacterBehaviorUnit::OnMeeting(this, *friendly))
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
    // The base class has just entered its own host type, so this has to follow it.
    target.AI()->m_pairingHost.m_hostType = HostType::CharacterAI;
}

std::vector<Collider*> CharacterAI::GetNearByTargets() const {
    std::array<Collider*, 10> near{};
    // The array limits the result to ten, and the resident's own collider may take one of these
    // places before it is removed below.
    const size_t count = Physics::Overlap(Owner()->Position(), 1000, near, 1 << Layers::Inhabitants);
    std::vector<Collider*> others(near.begin(), near.begin() + count);
    // Bodies are told apart by the name of their object, so whoever shares the resident's name is
    // left out too.
    std::erase_if(others, [this](const Collider* each) { return each->Owner()->Name() == Owner()->Name(); });
    return others;
}
