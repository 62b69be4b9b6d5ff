/*
 * Keeps somebody who comes with a thing out of sight until Setting switches them on, and gives the
 * baby its clips, habits and walks. The baby moves between two postures, on the ground and on its
 * feet, and PlayAnimation puts the clips for getting up or sitting down in between. Which posture
 * it is in isn't stored anywhere: it is read from the animation that is playing.
 */
#include "actors/package_base_model.h"

#include "actors/character_anim.h"
#include "actors/npc_ai.h"
#include "actors/path_finder_manager.h"
#include "common/game_util.h"
#include "core/island.h"
#include "core/sound_manager.h"
#include "engine/scene_object.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(PackageBabyFolk);

namespace {
using State = CharacterAnimationState;
using Behavior = CharacterBehaviorUnit::BehaviorType;
}  // namespace

void PackageBaseModel::OnCreate() {
    CharacterBaseModel::OnCreate();
    SetAI(Owner()->GetOrAdd<DummyAI>());
    SetAnimationState();
    Owner()->SetActive(false);
}

void PackageBaseModel::Setting() {
    // The key for the registration, so this has to run before somebody asks for Guid.
    m_guid = GameUtil::NewGuid();
    Owner()->SetActive(true);
}

void PackageBabyFolk::OnCreate() {
    // Comes first, as it sets the AI that is tuned below.
    PackageBaseModel::OnCreate();
    travelerID = "PackageBabyFolk";
    m_unlockedItemID = 7011001;
    AI()->m_roll = 10;
    AI()->m_velocity = 1;
    // The weights add up to 10000, so the custom action has six chances in ten.
    AI()->m_weightTable = {{Behavior::Idle, 3000}, {Behavior::Walk, 1000}, {Behavior::CustomAction1, 6000}};
}

void PackageBabyFolk::SetAnimationState() {
    m_animation->m_stateNames = {
        {State::Idle, {{"MN_BB_00_Look", 3333}, {"MN_BB_00_Rollover", 3333}, {"MN_BB_00_Idle", 3334}}},
        {State::Walk, {{"MN_BB_00_Crawl", 10000}}},
        {State::ChildRunning, {{"MN_BB_00_Walk", 10000}}},
        {State::ChildRunStart, {{"MN_BB_00_Getup", 10000}}},
        {State::ChildRunEnd, {{"MN_BB_00_Sitdown", 10000}}}};
}

void PackageBabyFolk::PlayAnimation(State state, bool fade) {
    // Asked before anything is played, since Play changes the answer.
    const bool stands = m_animation->IsCurrentStateType(State::ChildRunning);
    const auto playAndThen = [&](State first, State then, bool fades) {
        m_animation->Play(first, fade);
        m_animation->PlayQueued(then, fades, true);
    };
    switch (state) {
    case State::Idle:
    case State::Walk:
        // From its feet it has to sit down before it can idle or crawl, so the state asked for is
        // queued behind that clip.
        if (stands)
            playAndThen(State::ChildRunEnd, state, state == State::Idle);
        else
            m_animation->Play(state, fade, true);
        break;
    case State::ChildRunStart:
        playAndThen(state, State::ChildRunning, true);
        break;
    case State::ChildRunEnd:
        playAndThen(state, State::Idle, true);
        break;
    default:
        m_animation->Play(state, fade, state == State::ChildRunning);
    }
}

void PackageBabyFolk::OnCustomBehaviorUnit01() {
    constexpr float Running = 1.2f, Crawling = 0.5f, GetUpSeconds = 3.833f;
    const PathFinderManager& ways = PathFinderManager::Instance();
    const PathPoint* here = ways.GetPathPoint(m_pathPointID);
    // Both waypoints are checked before anything changes, so a baby with nowhere to go keeps its
    // waypoint and its speed.
    if (!here) return;
    const int32_t next = here->GetNext(Owner()->Forward(), PathPoint::PathType::All, true);
    const PathPoint* goal = ways.GetPathPoint(next);
    if (!goal) return;
    m_pathPointID = next;
    AI()->m_velocity = Running;
    const bool stands = m_animation->IsCurrentStateType(State::ChildRunning);
    // A baby that is already on its feet goes straight on; otherwise the clip for getting up comes
    // first, with its 3.833 seconds. The callback brings the speed back down to crawling.
    CharacterBehaviorUnit::OnWalk(
        AI(), stands ? State::ChildRunning : State::ChildRunStart, goal->PlaceFor(*AI()), stands ? 0 : GetUpSeconds, {},
        [this] { AI()->m_velocity = Crawling; }, false);
}

void PackageBabyFolk::OnTouchEvent(const glm::vec3& screenPoint) {
    PackageBaseModel::OnTouchEvent(screenPoint);
    SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Npc_Normal");
    SceneObject& body = *m_animation->Owner();
    if (Island* island = Island::Instance())
        island->OnFocusIn(body, body, UIManager::Instance().IsShowUI<class UICamera>(), travelerID);
}
