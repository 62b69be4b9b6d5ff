/*
 * Walks a worker along a fixed path and back, with stops to arrange the goods. OnCreate reads the
 * points, and OnUpdate goes through them for good, one awaited step at a time, until StopAll ends
 * it.
 */
#include "workers/store_worker.h"

#include "actors/character_anim.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(StoreWorker);

namespace {
using State = CharacterAnimationState;

constexpr State Arrange = State::Event1;
}  // namespace

void StoreWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_path = MarksOf("Path");
    m_animation->m_stateNames = {{State::Idle, {{"MN_BS_00_Idle", 9000}, {"MN_BS_00_Stretching", 1000}}},
                                 {State::Walk, {{"MN_BS_00_Walk", 10000}}},
                                 {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
                                 {Arrange, {{"NP_SM_00_Arrangement", 10000}}}};
    PlayAnimation(State::Idle, false);
}

void StoreWorker::StopAll() {
    StopRoutines();
    Tweens::Kill(m_controller.Get());
}

Routine StoreWorker::WalkTo(glm::vec3 point) { co_await OnMove(point, glm::distance(m_controller->Position(), point)); }

Routine StoreWorker::OnUpdate() {
    // Throws if the path has no points, so Path needs at least one child.
    m_controller->SetPosition(m_path.at(0));
    FollowWithCollider();
    co_await OnAnimation(State::Idle);
    while (true) {
        for (const glm::vec3& point : m_path) co_await WalkTo(point);
        co_await OnAnimation(Arrange);
        // Counts from the far end: with eight points, 5 is the point at index 2, and 1 is that at
        // index 6. With fewer than six points, the stop for arranging on the way back falls out.
        for (size_t i = 0; i < m_path.size(); ++i) {
            co_await WalkTo(m_path[m_path.size() - 1 - i]);
            if (i == 5) co_await OnAnimation(Arrange);
            if (i == 1) co_await OnAnimation(State::Idle);
        }
        co_await Seconds{OnTurn(m_path.back() - m_controller->Position())};
        co_await OnAnimation(State::Idle);
    }
}
