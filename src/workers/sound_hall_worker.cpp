/*
 * Switches a musician between composing and giving a concert, as m_ready says. The flag is set
 * from outside and cleared by Perform. OnUpdate reads it only between two steps, so a concert
 * waits until the current clip of Compose is over.
 */
#include "workers/sound_hall_worker.h"

#include "activities/sound_hall_spot.h"
#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(SoundHallWorker);

namespace {
using State = CharacterAnimationState;

constexpr State Conduct = State::Event1, Agony = State::Event2, Write = State::Event3;
constexpr float ToStageSeconds = 5, ConcertSeconds = 10;
constexpr float AtPost = 1;  // so near that they are still there
}  // namespace

void SoundHallWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_stage = Mark("Stage");
    m_stand = Owner()->Find("PT_MS_01");
    m_effectPoint = Owner()->Find("EffectPoint");
    m_animation->m_stateNames = {
        {State::Idle, {{"MN_BS_00_Idle", 10000}}},     {State::Walk, {{"MN_BS_00_Walk", 10000}}},
        {State::Turn, {{"MN_BS_00_TurnStep", 10000}}}, {Conduct, {{"NP_MU_00_Command", 10000}}},
        {Agony, {{"NP_MU_00_Agony", 10000}}},          {Write, {{"NP_MU_00_Write", 10000}}}};
    PlayAnimation(State::Idle, false);
}

void SoundHallWorker::PlayAnimation(State state, bool fade) {
    m_animation->Play(state, fade, state == State::Walk || state == State::Turn || state == Conduct);
}

Routine SoundHallWorker::OnUpdate() {
    while (true) {
        if (m_ready)
            co_await Perform();
        else
            co_await Compose();
    }
}

// Measured from the stage even when they stand at their post, so the heading is the same in both
// places.
Routine SoundHallWorker::FaceTheStand() { co_await Seconds{OnTurn(m_stand->Position() - m_stage->Position())}; }

Routine SoundHallWorker::Compose() {
    // Walks to the stage only from the post. Once there, later rounds skip this and go straight to
    // writing.
    if (glm::distance(m_controller->Position(), m_pivot) <= AtPost) {
        co_await OnMove(m_stage->Position(), ToStageSeconds);
        co_await FaceTheStand();
        co_await OnAnimation(State::Idle);
    }
    co_await OnAnimation(LotteryLogic::Draw<State>({{Write, 9000}, {Agony, 1000}}));
}

Routine SoundHallWorker::Perform() {
    co_await OnAnimation(State::Idle);
    PlayAnimation(Conduct, true);
    ResourceManager::SpawnEffect("Prefab/FX/IT_MU_01_FX", ConcertSeconds, m_effectPoint.Get());
    // The time is fixed and doesn't depend on the conducting clip; it matches the life of the
    // effect.
    co_await Seconds{ConcertSeconds};
    co_await OnAnimation(State::Idle);
    // Cleared before the walk back, so that a request made on the way is kept for the next round.
    m_ready = false;
    co_await OnMove(m_pivot, ToStageSeconds);
    co_await FaceTheStand();
    co_await OnAnimation(State::Idle);
}
