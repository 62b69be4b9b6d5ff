/*
 * Leads a worker along three laid-out ways to a pump and back, over and over. OnUpdate sets the
 * order and the animations, Follow moves him along one way at a time, and GoHome puts him back at
 * the start while he is scaled to nothing. Position and turning are driven by tweens on the
 * controller, so these have to be stopped before he is set elsewhere.
 */
#include "workers/aquarium_worker.h"

#include <algorithm>

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "engine/path.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(AquariumWorker);

namespace {
using State = CharacterAnimationState;

constexpr State GoOut = State::Event1, GoBack = State::Event2, Swim = State::Event3, PumpWater = State::Event4;
constexpr float Large = 1.3f;
constexpr float UsualPace = 0.68f;  // at which his feet don't slide

// Only the level part of the way counts: (1, 0, 0) gives a quarter turn about the up axis, and a
// difference in height tilts nothing.
glm::quat Towards(const glm::vec3& way) { return glm::angleAxis(std::atan2(way.x, way.z), glm::vec3(0, 1, 0)); }
}  // namespace

void AquariumWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_waypoint1 = MarksOf("Path1");
    m_waypoint2 = MarksOf("Path2");
    m_waypoint3 = MarksOf("Path3");
    m_animation->m_stateNames = {{State::Idle, {{"NP_AO_00_idle", 10000}}},
                                 {GoOut, {{"NP_AO_00_Walk1", 10000}}},
                                 {GoBack, {{"NP_AO_00_Walk2", 10000}}},
                                 {Swim, {{"NP_AO_00_Walk3", 10000}}},
                                 {PumpWater, {{"NP_AO_00_PumpWater", 10000}}}};
    GoHome();
}

void AquariumWorker::PlayAnimation(State state, bool fade) {
    const bool isEndless = state == GoOut || state == GoBack || state == Swim;
    // Any other state is ignored, so what plays goes on. The three walks loop, while idling and
    // pumping run once.
    if (isEndless || state == State::Idle || state == PumpWater) m_animation->Play(state, fade, isEndless);
}

void AquariumWorker::GoHome() {
    // First of all, or a running Follow would drag him back from the start at its next step.
    Tweens::Kill(this);
    Tweens::Kill(&*m_controller);  // which still turns at the last point
    // The first way needs two points at least: the one he starts from and the one he faces.
    m_controller->SetPosition(m_waypoint1.at(0));
    m_controller->SetRotation(Towards(m_waypoint1.at(1) - m_waypoint1[0]));
    FollowWithCollider();
}

Routine AquariumWorker::OnUpdate() {
    constexpr float AwaySeconds = 2;
    SceneObject* const figure = m_animation->Owner();
    while (true) {
        figure->SetLocalScale(glm::vec3(Large));
        // One round in ten begins with a rest.
        if (LotteryLogic::Draw<bool>({{true, 1000}, {false, 9000}})) co_await OnAnimation(State::Idle);

        PlayAnimation(GoOut, true);
        co_await Follow(m_waypoint1, Way::There, 10);
        co_await Follow(m_waypoint2, Way::There, 10, 7);
        co_await Follow(m_waypoint3, Way::There, 10);
        co_await Pump();
        // Has to come before Follow, which sets the pace on whatever clip is current at that
        // moment.
        PlayAnimation(GoBack, true);
        co_await Follow(m_waypoint3, Way::Back, 12);
        PlayAnimation(Swim, true);
        co_await Follow(m_waypoint2, Way::Back, 15, 14);
        PlayAnimation(GoBack, true);
        co_await Follow(m_waypoint1, Way::Back, 12);

        // Out of sight while he jumps back to the start and for the seconds after; the next round
        // gives him his size again.
        figure->SetLocalScale(glm::vec3(0));
        GoHome();
        co_await Seconds{AwaySeconds};
    }
}

Routine AquariumWorker::Pump() {
    // Started but not waited for: the length of his own animation decides when he goes on. Without
    // a pump he just makes the motions.
    if (m_pump) m_pump->Play("Pump");
    co_await OnAnimation(PumpWater);
}

Routine AquariumWorker::Follow(std::vector<glm::vec3> waypoint, Way way, float duration, float swimSeconds) {
    constexpr float TurnSeconds = 1;
    // Turns round a copy, so the stored way keeps its direction for the next round.
    if (way == Way::Back) std::ranges::reverse(waypoint);
    const Path path(waypoint);
    if (ClipState* gait = m_animation->GetCurState(0); gait && !m_animation->IsCurrentStateType(Swim))
        gait->speed = path.Length() / duration / UsualPace;
    Tweens::Value(0, 1, duration,
                  [this, waypoint, path, swimSeconds, reached = size_t(0)](float share) mutable {
                      SceneObject* const body = &*m_controller;
                      body->SetPosition(path.At(share));
                      FollowWithCollider();
                      // One update may pass several points. Each is handled in turn, and the turn
                      // begun last replaces the one before it.
                      for (const size_t now = path.PointReached(share); reached < now;) {
                          ++reached;
                          Tweens::Kill(body, Finish::Stop, "Turn");
                          Tweens::TurnInWorld(body, Towards(waypoint[reached] - waypoint[reached - 1]), TurnSeconds,
                                              {.name = "Turn"});
                          // The foam starts once per way, at the first point after the start, and
                          // only where swimming seconds are given.
                          if (reached != 1 || swimSeconds == 0) continue;
                          if (auto* foam = ResourceManager::SpawnEffect("Prefab/FX/FX_Swim", swimSeconds, body))
                              foam->SetLocalPosition({0, 0.5f, 0});
                      }
                  },
                  {.ease = Ease::Linear, .of = this});
    // As long as the tween, so that the next way begins where this one ends.
    co_await Seconds{duration};
}
