/*
 * Works through a queue of Doings, one at a time, and makes a new choice when none is left.
 * Process moves the next one into m_doingNow and prepares it in one tick, then runs it once a tick
 * until it reports that it is done. BehaviorSetting draws a behavior by weight, and Begin carries
 * it out. Whatever is finished or dropped gets its Reset, and m_doingNow is cleared before that.
 */
#include "actors/character_base_ai.h"

#include "actors/character_base_model.h"
#include "actors/path_finder_manager.h"
#include "core/camera_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(CharacterBaseAI);

void CharacterBaseAI::OnCreate() {
    m_owner = Get<CharacterBaseModel>();
    m_spawnPoint = Owner()->Position();
}

void CharacterBaseAI::OnDestroy(Farewell) { ResetDoingNow(true); }

void CharacterBaseAI::Process(float dt) {
    // A pause keeps the present Doing and the queue as they stand, and the next tick after it goes
    // on from there.
    if (m_pause) return;
    if (!m_doingNow) {
        if (m_doingList.empty()) return BehaviorSetting();
        m_doingNow = m_doingList.front();
        m_doingList.pop_front();
        // The preparation is taken out, so it runs once. The work itself begins with the next
        // tick.
        if (const auto prepare = std::exchange(m_doingNow->m_prepare, nullptr)) prepare();
        return;
    }
    // It may drop itself while it runs.
    auto doing = std::exchange(m_doingNow->m_doing, nullptr);
    // It runs from a local variable, so that resetting its Doing midway can't destroy the function
    // while it is executing. It is put back only if it isn't done.
    const bool isDone = doing(dt);
    if (!m_doingNow) return;
    if (isDone)
        std::exchange(m_doingNow, nullptr)->Reset();
    else
        m_doingNow->m_doing = std::move(doing);
}

void CharacterBaseAI::AddFirstDoing(Doing* doing) { m_doingList.push_front(doing); }
void CharacterBaseAI::AddLastDoing(Doing* doing) { m_doingList.push_back(doing); }

void CharacterBaseAI::ResetDoingNow(bool all) {
    if (Doing* now = std::exchange(m_doingNow, nullptr)) now->Reset();
    if (!all) return;
    // The loop runs over a list already detached from the member, so a Reset that queues something
    // new doesn't disturb it.
    for (Doing* waiting : std::exchange(m_doingList, {})) waiting->Reset();
    m_navigation.clear();
}

bool CharacterBaseAI::IsFocused() const {
    return CameraManager::IsInstaniated() && CameraManager::Instance().m_worldCamera->IsFocusingObject(Owner()->Id());
}

void CharacterBaseAI::SetPause(bool toggle) {
    m_pause = toggle;
    CharacterBehaviorUnit::OnIdle(this, IsFocused() ? CharacterAnimationState::Focusing : CharacterAnimationState::Idle,
                                  false);
}

bool CharacterBaseAI::Interactable() const {
    return !m_pause && !IsInteracting() && m_pairingMode != PairMode::Guest && BehaviorStatus != BehaviorType::Charging;
}

void CharacterBaseAI::BehaviorSetting() {
    // Guests never draw from their own table, even if it has weights.
    if (m_pairingMode == PairMode::Guest) return CharacterBehaviorUnit::OnHostDecides(this);
    BehaviorType behavior;
    LotteryLogic::Choice(m_weightTable, behavior);  // idles without a table
    Begin(behavior);
}

void CharacterBaseAI::Begin(BehaviorType behavior) {
    if (behavior == BehaviorType::CustomAction1) return m_owner->OnCustomBehaviorUnit01();
    if (behavior == BehaviorType::CustomAction2) return m_owner->OnCustomBehaviorUnit02();
    // Without a waypoint to go to, walking falls through to Idle, as do behaviors that aren't
    // handled here.
    if (behavior == BehaviorType::Walk && WalkOn()) return;
    CharacterBehaviorUnit::OnIdle(this, CharacterAnimationState::Idle, false);
}

glm::vec3 CharacterBaseAI::Goal() const { return m_navigation.empty() ? Owner()->Position() : m_navigation.back(); }

bool CharacterBaseAI::WalkOn() {
    const PathFinderManager& ways = PathFinderManager::Instance();
    const PathPoint* here = ways.GetPathPoint(m_owner->m_pathPointID);
    if (!here) return false;
    const PathPoint* next = ways.GetPathPoint(here->GetNext(Owner()->Forward(), m_pathType, m_ignoreLock));
    if (!next) return false;
    // The new waypoint is entered at the start of the walk, not on arrival. If the walk is dropped
    // midway, the next one is chosen from the neighbours of this goal.
    m_owner->m_pathPointID = next->ID();
    CharacterBehaviorUnit::OnWalk(this, next->PlaceFor(*this), false);
    return true;
}

void CharacterBaseAI::HostSetting(CharacterBaseModel& target) {
    Pairing::HostSetting(target);
    target.AI()->m_pairingHost.m_hostType = HostType::CharacterBaseAI;
}
