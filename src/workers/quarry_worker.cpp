/*
 * Sends a worker along two ways of points and has them strike with the pickaxe at the ends.
 * OnCreate reads both ways once; OnUpdate walks them forwards and reversed, and awaits Strike in
 * between.
 */
#include "workers/quarry_worker.h"

#include <algorithm>

#include "actors/character_anim.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(QuarryWorker);

namespace {
using State = CharacterAnimationState;

constexpr int Rounds = 3;
}  // namespace

void QuarryWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_pickaxe = Owner()->Find("PT_PX_01");
    m_ore = {{"ore1", MarksOf("Ore1")}, {"ore2", MarksOf("Ore2")}};
    m_animation->m_stateNames = {{State::Idle, {{"MN_BS_00_Stretching", 10000}}},
                                 {State::Walk, {{"MN_BS_00_Walk", 10000}}},
                                 {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
                                 {State::Event1, {{"NP_MI_00_Break", 10000}}}};
    PlayAnimation(State::Idle, false);
}

// Taken by value, so that the routine keeps its own copy while it is suspended; the reversed ways
// are temporaries. Five units take 4 seconds, and an empty way takes none.
Routine QuarryWorker::Walk(Way way) {
    constexpr float SecondsPerUnit = 0.8f;
    for (const glm::vec3& point : way)
        co_await OnMove(point, glm::distance(m_controller->Position(), point) * SecondsPerUnit);
}

Routine QuarryWorker::Strike() {
    m_pickaxe->SetActive(true);
    co_await OnAnimation(State::Event1);
    m_pickaxe->SetActive(false);
    co_await OnAnimation(State::Idle);
}

Routine QuarryWorker::OnUpdate() {
    const auto back = [](Way way) {
        std::ranges::reverse(way);
        return way;
    };
    m_pickaxe->SetActive(false);
    while (true) {
        co_await Walk(m_ore["ore1"]);
        co_await Strike();
        // With the strike before the loop, three rounds make seven strikes before the way home.
        for (int i = 0; i < Rounds; ++i) {
            co_await Walk(m_ore["ore2"]);
            co_await Strike();
            co_await Walk(back(m_ore["ore2"]));
            co_await Strike();
        }
        co_await Walk(back(m_ore["ore1"]));
        co_await OnAnimation(State::Idle);
    }
}
