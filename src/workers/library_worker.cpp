/*
 * Leaves the ways through the library to clips: OnUpdate draws one of two with equal chances,
 * plays it to its end and then lets the worker read for five seconds. During a way the animations
 * are set through OnWay, while PlayAnimation is left with Idle.
 */
#include "workers/library_worker.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "engine/clip_player.h"
#include "engine/operation.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(LibraryWorker);
REGISTER_OPERATION(LibraryWorker, OnWay);

namespace {
using State = CharacterAnimationState;

constexpr float ReadingSeconds = 5;
}  // namespace

void LibraryWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_animation->m_stateNames = {{State::Idle, {{"MN_BS_00_SitIdle", 10000}}},
                                 {State::Stand, {{"MN_BS_00_Stand", 10000}}},
                                 {State::Walk, {{"MN_BS_00_Walk", 10000}}},
                                 {State::Event1, {{"NP_LI_00_Shelve", 10000}}},
                                 {State::Sit, {{"MN_BS_00_Sit", 10000}}}};
    PlayAnimation(State::Idle, false);
}

void LibraryWorker::PlayAnimation(State state, bool fade) {
    // Any other state asked for here is dropped, so it can't replace the one that OnWay has set.
    if (state == State::Idle) m_animation->Play(state, fade, true);
}

void LibraryWorker::OnWay(int32_t state) {
    // The number isn't checked: it has to be the value of a state named in OnCreate.
    m_animation->Play(static_cast<State>(state), true, static_cast<State>(state) == State::Walk);
}

Routine LibraryWorker::OnUpdate() {
    const LotteryLogic::Weights<std::string> choices{{"BehaviorPattern_01", 5000}, {"BehaviorPattern_02", 5000}};
    auto& ways = Need<ClipPlayer>();
    while (true) {
        const std::string way = LotteryLogic::Draw(choices);
        // The collider is brought along after each awaited frame, for as long as the clip plays.
        for (ways.Play(way); ways.IsPlaying(way); FollowWithCollider()) co_await NextFrame{};
        co_await NextFrame{};
        PlayAnimation(State::Idle, true);
        co_await Seconds{ReadingSeconds};
    }
}
