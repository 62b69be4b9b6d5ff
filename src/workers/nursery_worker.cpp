/*
 * Lets a nanny lead waiting children to their spot one after another, and otherwise visit those at
 * play or take a pause. PickUp may be called at any time and fills the queue that OnUpdate empties
 * through TakeNext; leading comes before visits and pauses. Children are held by Ref and may
 * vanish during an await, so the routines test them again before going on.
 */
#include "workers/nursery_worker.h"

#include "activities/nursery_spot.h"
#include "actors/character_anim.h"
#include "actors/character_behavior_unit.h"
#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "actors/path_finder_manager.h"
#include "common/lottery_logic.h"
#include "core/sound_manager.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "player/child_container.h"

REGISTER_COMPONENT(NurseryWorker);

namespace {
using State = CharacterAnimationState;

constexpr State Hurry = State::Event1, Wattle = State::Event2;
constexpr float FetchSeconds = 5, StepSeconds = 2, IdleSeconds = 2;
constexpr float Near = 2;             // so far away she can beckon
constexpr float SecondsAStep = 0.2f;  // of a hurry, at most
constexpr float SlideSeconds = 13.1f;
constexpr int MostEvents = 5;  // between two pauses
}  // namespace

void NurseryWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_slide = Owner()->Find("Slide");
    m_animation->m_stateNames = {
        {State::Idle,
         {{"NP_NA_00_Idle", 7000}, {"MN_BS_00_Yawn", 1000}, {"MN_BS_00_Drowse", 1000}, {"MN_BS_00_Stretching", 1000}}},
        {State::Walk, {{"MN_BS_00_Walk", 10000}}},
        {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
        {Hurry, {{"NP_NA_00_Move", 10000}}},
        {Wattle, {{"NP_NA_00_Wattle", 10000}}}};
}

void NurseryWorker::PlayAnimation(State state, bool fade) {
    m_animation->Play(state, fade, state == State::Walk || state == State::Turn || state == Hurry);
}

float NurseryWorker::Pace(State walk) const { return walk == Hurry ? 2.2f : 1; }

// Children are led in the order they came. The new one is taken at once only if nobody is being
// led; otherwise it waits at the back of the queue.
void NurseryWorker::PickUp(ChildModel& target) {
    m_pickUpChildren.emplace_back(&target);
    if (!m_pickUpChild) TakeNext();
}

// A child that has gone meanwhile reads as null, so the loop drops it and goes on to the next.
// With nobody left, m_pickUpChild stays null.
void NurseryWorker::TakeNext() {
    m_pickUpChild = nullptr;
    while (!m_pickUpChild && !m_pickUpChildren.empty()) {
        m_pickUpChild = m_pickUpChildren.front();
        m_pickUpChildren.pop_front();
    }
}

Routine NurseryWorker::OnUpdate() {
    bool isHeard = false;  // one of the children, since her last pause
    // Starts at the limit, so the first round without a child to lead is a pause.
    for (int continuityCount = MostEvents;;) {
        if (!m_pickUpChild) TakeNext();
        Onslide();
        if (m_pickUpChild) {
            // A copy, because m_pickUpChild can change while she is on her way. If the led child
            // vanishes and PickUp puts another in its place, the comparison below keeps that one
            // from being skipped.
            const Ref led = m_pickUpChild;
            co_await Lead(led);
            if (!m_pickUpChild || m_pickUpChild == led) TakeNext();  // another may have come when that one was gone
            continue;
        }
        // Below five rounds a visit has 9000 of 10000; at five its weight is 0, and the pause is
        // due.
        const int32_t busy = continuityCount < MostEvents ? 9000 : 0;
        if (!LotteryLogic::Draw<bool>({{true, busy}, {false, 10000 - busy}})) {
            continuityCount = 0;
            isHeard = false;
            const glm::vec2 anyWay = Random::InDisc();
            co_await Seconds{OnTurn({anyWay.x, 0, anyWay.y})};
            // Starts from the pivot, in the direction she has just turned to, so each pause brings
            // her back to her post.
            co_await OnIdle(m_pivot + m_controller->Forward());
            continue;
        }
        // Counted even if nobody is there to visit. Such a round awaits nothing, and the count is
        // what leads the loop to a pause, where it gives up control.
        ++continuityCount;
        std::vector<ChildModel*> playing = CharacterManager::Instance().GetAll<ChildModel>(false);
        std::erase_if(playing, [](const ChildModel* child) { return !child->m_data->m_dummy; });
        if (playing.empty()) continue;
        ChildModel& child = *playing[Random::Between(0, static_cast<int>(playing.size()))];
        // There are tears all day; only a close look lets one hear them, too.
        if (!isHeard && (IsLookedAt() || child.AI()->IsFocused())) {
            SoundManager::Instance().PlaySFX("Sound/Voice/Cry");
            isHeard = true;
        }
        co_await Visit(&child);
    }
}

namespace {
// Beside the waypoint, so that the child has it for itself.
glm::vec3 Beside(const glm::vec3& point, const ChildModel& child) {
    // The way to the point is turned by a quarter and brought to this length. If the child comes
    // along (0, 0, 2), aside is (2, 0, 0), and she stands 0.7 along x from the point. If the child
    // is already there, length is 0 and the point itself is returned, without a division by zero.
    constexpr float Room = 0.7f;
    const glm::vec3 way = point - child.Owner()->Position(), aside{way.z, 0, -way.x};
    const float length = glm::length(aside);
    return length > 0 ? point + aside * (Room / length) : point;
}
}  // namespace

// The child has its own pace; she waits at each waypoint until it has seen her.
Routine NurseryWorker::Lead(Ref<ChildModel> child) {
    // Copied before the first await, after which the child may be gone. She stops one unit from
    // it, on the side she comes from.
    const glm::vec3 place = child->Owner()->Position();
    co_await OnMove(place + glm::normalize(m_controller->Position() - place), FetchSeconds);
    if (child) co_await OnAnimation(Wattle);
    if (!child) co_return;
    const std::vector<int32_t> way = NurserySpot::WayOf(*child);
    if (way.empty()) co_return m_spot->DisconnectPairing(*child);  // the spot tries again
    m_spot->SetPreparation(*child, way);
    // The first waypoint is left out: of four, she goes to those at 1, 2 and 3. One that can't be
    // found is passed over, but she beckons all the same.
    for (size_t i = 1; i < way.size() && child; ++i) {
        if (const PathPoint* point = PathFinderManager::Instance().GetPathPoint(way[i]))
            co_await OnMove(Beside(point->Owner()->Position(), *child), StepSeconds);
        if (child) co_await Beckon(child);
    }
}

Routine NurseryWorker::Beckon(Ref<ChildModel> child) {
    co_await Seconds{OnTurn(child->Owner()->Position() - m_controller->Position())};
    // Played without waiting for the clip: one second is enough here, where OnWattle waits for all
    // of it.
    PlayAnimation(Wattle, true);
    co_await Seconds{1};
}

Routine NurseryWorker::Visit(Ref<ChildModel> child) {
    // Keeps the child from going about its own affairs while she comes; lifted again at the end,
    // if the child is still there.
    child->AI()->SetPause(true);
    child->AI()->ResetDoingNow(true);
    child->PlayAnimation(State::Event1, true);
    co_await OnWattle(child->Owner()->Position());
    if (!child) co_return;
    child->PlayAnimation(State::Idle, true);
    child->AI()->SetPause(false);
}

void NurseryWorker::Onslide() {
    // One slide at a time: the last one has to be destroyed, after SlideSeconds, before another
    // can come. The draw is made once a round of OnUpdate, at 100 in 10000.
    if (!m_slide->Children().empty()) return;
    if (!LotteryLogic::Draw<bool>({{false, 9900}, {true, 100}})) return;
    m_slide->SetActive(true);
    if (SceneObject* child = CreateFrom("Model/CH/MN_BB_00/MN_BB_01_Slide", m_slide.Get()))
        child->Destroy(SlideSeconds);
}

Routine NurseryWorker::OnIdle(glm::vec3 position) {
    co_await OnMove(position, IdleSeconds);
    co_await OnAnimation(State::Idle);
}

Routine NurseryWorker::OnWattle(glm::vec3 target) {
    const glm::vec3 way = target - m_controller->Position();
    if (!CharacterBehaviorUnit::CheckStoppingDistance(target, m_controller->Position(), Near)) {
        constexpr float StepLength = 0.5f;
        const float far = glm::length(way);
        // Stops one unit short of the target. The time comes to 0.4 seconds a unit: 5 units take 2
        // seconds.
        co_await OnMove(target - way / far, Hurry, std::min(far, SecondsAStep * far / StepLength));
    }
    co_await Seconds{OnTurn(target - m_controller->Position())};
    co_await OnAnimation(Wattle);
}
