/*
 * Has a worker idle, look, light or clean in endless turns, with a short walk before each
 * cleaning. OnCreate ties the states to their clips, and OnUpdate draws a state and plays it
 * through before the next draw.
 */
#include "workers/photosynthesis_square_worker.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "engine/random.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(PhotosynthesisSquareWorker);

namespace {
using State = CharacterAnimationState;

constexpr State Look = State::Event1, Lighting = State::Event2, Cleaning = State::Event3;
}  // namespace

void PhotosynthesisSquareWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_animation->m_stateNames = {{State::Idle, {{"NP_CL_00_Idle", 10000}}},
                                 {State::Walk, {{"NP_CL_00_Walk", 10000}}},
                                 {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
                                 {Look, {{"NP_CL_00_LookBottom", 10000}}},
                                 {Lighting, {{"NP_CL_00_Lighting", 10000}}},
                                 {Cleaning, {{"NP_CL_00_Cleaning", 10000, "Prefab/FX/FX_CH_Steam"}}}};
    PlayAnimation(State::Idle, true);
}

void PhotosynthesisSquareWorker::PlayAnimation(State state, bool fade) {
    m_animation->Play(state, fade, state == State::Walk || state == State::Turn);
}

Routine PhotosynthesisSquareWorker::OnUpdate() {
    constexpr float SecondsPerUnit = 0.8f;
    // Cleaning, with 4000, outweighs the other three together, which have 1000 each.
    const LotteryLogic::Weights<State> choices{{State::Idle, 1000}, {Look, 1000}, {Lighting, 1000}, {Cleaning, 4000}};
    while (true) {
        const State choice = LotteryLogic::Draw(choices);
        if (choice == Cleaning) {
            const glm::vec2 aside = Random::InDisc();
            const glm::vec3 here = m_controller->Position();
            // The disc lies flat: its second coordinate becomes z, so the height doesn't change.
            const glm::vec3 place = here + glm::vec3(aside.x, 0, aside.y);
            // At least a second, however short the way: half a unit would take 0.4 seconds and
            // gets 1.
            co_await OnMove(place, std::max(SecondsPerUnit * glm::distance(here, place), 1.0f));
        }
        co_await OnAnimation(choice);
    }
}
