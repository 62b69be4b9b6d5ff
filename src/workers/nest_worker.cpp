/*
 * Keeps a worker about a waiting place before a ladder and sends them up it now and then to
 * scatter food. OnUpdate first finds the foot of the ladder and, from it, the waiting place;
 * Stroll, Feed and RestingPlace all build on those two points. After that it draws between Stroll
 * and Feed for good. Feed ends with the climb down, so the next round starts from the foot again.
 */
#include "workers/nest_worker.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "engine/clip_player.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(NestWorker);

namespace {
using State = CharacterAnimationState;

constexpr State ClimbUp = State::Event1, Scatter = State::Event2, ClimbDown = State::Event3, Watch = State::Event4;
}  // namespace

void NestWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_start = Mark("Start");
    m_end = Mark("End");
    SceneObject* birds = Mark("Birds");
    m_birds = birds->Get<ClipPlayer>();
    m_animation->m_stateNames = {
        {State::Idle, {{"MN_BS_00_Idle", 9000}, {"MN_BS_00_LookSky", 500}, {"MN_BS_00_Stretching", 500}}},
        {State::Walk, {{"MN_BS_00_Walk", 10000}}},
        {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
        {ClimbUp, {{"NP_FD_01_LadderUp", 10000}}},
        {Scatter, {{"NP_FD_01_Feeder", 10000}}},
        {ClimbDown, {{"NP_FD_01_LadderDown", 10000}}},
        {Watch, {{"NP_FD_01_HandWig", 10000}, {"NP_FD_01_Look sky", 10000}, {"NP_FD_01_Whispers", 10000}}}};
    PlayAnimation(State::Idle, false);
}

void NestWorker::PlayAnimation(State state, bool fade) {
    m_animation->Play(state, fade, state != Scatter && state != Watch);
}

// Nobody sits down on a ladder.
glm::vec3 NestWorker::RestingPlace() const {
    // Height above the foot from which they count as being on the ladder. With the foot at y 2,
    // somebody at 2.2 rests where they are, while at 2.5 they are put before the foot, on the side
    // Start looks to.
    constexpr float Rung = 0.3f;
    const glm::vec3 here = m_controller->Position();
    return here.y > m_foot.y + Rung ? m_foot + m_start->Forward() : here;
}

Routine NestWorker::OnUpdate() {
    // Set before the ray is cast, and needed by everything below: the waiting place, the climbs
    // and the resting place are measured from it.
    m_foot = m_start->Position();
    glm::vec3 normal;
    if (GameUtil::RaycastPointAndNormal(m_start->Position(), m_foot, normal, true, 1 << Layers::Ground)) {
        m_controller->SetPosition(m_foot);
        FollowWithCollider();
    }
    // Measured from the foot just found and not from the mark, so that it starts from the height
    // of the ground.
    m_waitingPlace = m_foot + m_start->Forward() * m_length;
    co_await GoTo(m_waitingPlace, m_duration);
    while (true) {
        // Nine strolls to one feeding, by weight.
        if (LotteryLogic::Draw<bool>({{false, 9000}, {true, 1000}}))
            co_await Feed();
        else
            co_await Stroll();
    }
}

// The seconds are for the way alone; the pause after it lasts m_duration whatever the distance.
Routine NestWorker::GoTo(glm::vec3 place, float seconds) {
    co_await OnMove(place, seconds);
    PlayAnimation(State::Idle, true);
    co_await Seconds{m_duration};
}

Routine NestWorker::Stroll() {
    // Being looked at takes the place of the stroll: they face the camera, pause, and leave the
    // next step to the loop in OnUpdate.
    if (IsLookedAt()) {
        co_await Seconds{
            OnTurn(CameraManager::Instance().m_worldCamera->Owner()->Position() - m_controller->Position())};
        PlayAnimation(State::Idle, true);
        co_await Seconds{m_duration};
        co_return;
    }
    const glm::vec2 aside = Random::InDisc();
    // Taken from the waiting place and not from where they stand, so that one stroll after another
    // doesn't carry them off. The second coordinate of the disc becomes z, and the height stays.
    const glm::vec3 place = m_waitingPlace + glm::vec3(aside.x, 0, aside.y);
    if (HasStraightWayTo(place))
        co_await GoTo(place, glm::distance(m_controller->Position(), place));
    else
        co_await Seconds{m_duration};
}

Routine NestWorker::Feed() {
    co_await OnMove(m_foot, glm::distance(m_controller->Position(), m_foot));
    m_birds->Owner()->SetActive(true);
    m_birds->Play();
    // Climb starts from wherever they are, so they are put exactly on the foot first.
    m_controller->SetPosition(m_foot);
    co_await Seconds{OnTurn(m_end->Forward())};
    co_await Climb(ClimbUp, m_end->Position());
    ResourceManager::SpawnEffect("Prefab/FX/FX_CH_Feeder", 3, m_animation->Owner());
    co_await OnAnimation(Scatter);
    co_await OnAnimation(Watch);
    co_await Climb(ClimbDown, m_foot);
}

Routine NestWorker::Climb(State state, glm::vec3 to) {
    PlayAnimation(state, true);
    // Linear, so height grows evenly: with 7 seconds for a climb, they are half way up after 3.5.
    // The start is captured once, before the first step changes the position.
    co_await Tweens::Value(0, 1, m_ladderUpAndDown,
                           [this, from = m_controller->Position(), to](float share) {
                               m_controller->SetPosition(glm::mix(from, to, share));
                               // The position is set directly at each step, so the collider has to
                               // be brought along each time.
                               FollowWithCollider();
                           },
                           {.ease = Ease::Linear, .of = this});
}
