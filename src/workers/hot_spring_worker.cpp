/*
 * Waits in a chair until the spot on either floor reports m_stay, then goes there and pushes.
 * m_currentStairs decides between the paired marks and spots: Here picks the one of the present
 * floor, so changing that field moves all later choices to the other. OnCreate doesn't look up the
 * two spots; they have to be set before OnUpdate first waits.
 */
#include "workers/hot_spring_worker.h"

#include "activities/hot_spring_spot.h"
#include "actors/character_anim.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(HotSpringWorker);

namespace {
using State = CharacterAnimationState;

constexpr State StandUp = State::Event1, PushOff = State::Event2, SitDown = State::Event3;
constexpr float RunSeconds = 1;
}  // namespace

void HotSpringWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_cup = Owner()->Find("Cup");
    m_cup->SetActive(false);
    m_upStairsChair = Mark("UpstairsChair");
    m_downStairsChair = Mark("DownstairsChair");
    m_upStairsGate = Mark("UpstairsGate");
    m_downStairsGate = Mark("DownstairsGate");
    m_upStairsPushPoint = Mark("UpstairsPushPoint");
    m_downStairsPushPoint = Mark("DownstairsPushPoint");
    m_animation->m_stateNames = {
        {State::Walk, {{"NP_HS_00_Run", 10000}}},      {State::Idle, {{"NP_HS_00_Drink", 10000}}},
        {State::Turn, {{"MN_BS_00_TurnStep", 10000}}}, {StandUp, {{"NP_HS_00_stand", 10000}}},
        {PushOff, {{"NP_HS_00_Push", 10000}}},         {SitDown, {{"NP_HS_00_sit", 10000}}}};
    PlayAnimation(State::Idle, false);
    m_cup->SetActive(true);
}

void HotSpringWorker::PlayAnimation(State state, bool fade) {
    m_animation->Play(state, fade, state == State::Idle || state == State::Walk || state == State::Turn);
}

float HotSpringWorker::Pace(State) const { return 2.2f; }

HotSpringSpot& HotSpringWorker::Spot() const { return *Here(m_upStairsSpot, m_downStairsSpot); }

void HotSpringWorker::PutAt(const SceneObject& mark) {
    m_controller->SetPosition(mark.Position());
    m_controller->SetRotation(mark.Rotation());
    FollowWithCollider();
}

Routine HotSpringWorker::Run(Ref<SceneObject> mark) {
    co_await WalkAlong({m_controller->Position(), mark->Position()}, State::Walk, RunSeconds);
}

Routine HotSpringWorker::GoTo(Ref<SceneObject> mark) {
    co_await Run(mark);
    // Turns the way the mark itself faces, not towards it, so the rotation of a mark counts.
    co_await Seconds{OnTurn(mark->Forward())};
}

Routine HotSpringWorker::Push() {
    co_await GoTo(Here(m_upStairsPushPoint, m_downStairsPushPoint));
    // Set before the animation is awaited, so the spot can know of the push while it is still
    // going on.
    Spot().m_push = true;
    co_await OnAnimation(PushOff);
}

Routine HotSpringWorker::OnUpdate() {
    PutAt(*Here(m_upStairsChair, m_downStairsChair));
    while (true) {
        m_stay = true;
        co_await Until([this] { return m_upStairsSpot->m_stay || m_downStairsSpot->m_stay; });
        m_stay = false;
        m_cup->SetActive(false);
        if (Spot().m_stay) {
            co_await OnAnimation(StandUp);
            co_await Push();
        }
        // The pair is swapped to ask for the other floor. It is read after the first push, so a
        // stay that began meanwhile is served in the same round.
        if (Here(m_downStairsSpot, m_upStairsSpot)->m_stay) {
            co_await Run(Here(m_upStairsGate, m_downStairsGate));
            // Has to stand between the two gate lines, which look alike but mean different gates:
            // from Down the worker runs to m_downStairsGate, and with Up it comes out at
            // m_upStairsGate. The push and the chair that follow are then upstairs too, and it
            // stays there.
            m_currentStairs = m_currentStairs == Stairs::Up ? Stairs::Down : Stairs::Up;
            PutAt(*Here(m_upStairsGate, m_downStairsGate));
            co_await Push();
        }
        co_await GoTo(Here(m_upStairsChair, m_downStairsChair));
        co_await OnAnimation(SitDown);
        PlayAnimation(State::Idle, true);
        m_cup->SetActive(true);
    }
}
