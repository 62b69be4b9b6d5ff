/*
 * Draws one occupation after another from fixed weights, and awaits each to its end before the
 * next draw. Walks go through GoTo, which leaves out a way of less than a tenth of a unit, so a
 * routine can ask for its place without knowing where the worker stands. Turns are worked out
 * afterwards, from the place really reached.
 */
#include "workers/hatchery_worker.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "engine/random.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(HatcheryWorker);

namespace {
using State = CharacterAnimationState;

constexpr State LookAround = State::Event1, Restless = State::Event2, ByFire = State::Event3;
constexpr float Here = 0.1f;  // near enough not to walk
constexpr float ShortestRest = 5, LongestRest = 8;

enum class Choice { Look, Restless, Idle, Walk };
// The weights add up to 10000: of 100 draws about 80 go to the fire, 10 to the walk and 5 to each
// visit to the seed.
const LotteryLogic::Weights<Choice> Day{
    {Choice::Look, 500}, {Choice::Restless, 500}, {Choice::Idle, 8000}, {Choice::Walk, 1000}};
}  // namespace

void HatcheryWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_point1 = Mark("Point1");
    m_point2 = Mark("Point2");
    m_seed = Mark("Seed");
    m_fireplace = Owner()->Find("NP_SD_01");
    m_animation->m_stateNames = {
        {State::Idle, {{"MN_BS_00_Idle", 10000}}},     {State::Walk, {{"MN_BS_00_Walk", 10000}}},
        {State::Turn, {{"MN_BS_00_TurnStep", 10000}}}, {LookAround, {{"NP_SD_00_LookingAround", 10000}}},
        {Restless, {{"NP_SD_00_Restless", 10000}}},    {ByFire, {{"NP_SD_00_Idle", 10000}}},
        {State::Clap, {{"MN_BS_00_Clap", 10000}}}};
    PlayAnimation(State::Idle, true);
}

void HatcheryWorker::PlayAnimation(State state, bool fade) {
    // These three last as long as the way, the turn or the drawn rest, not as long as their clip.
    m_animation->Play(state, fade, state == State::Walk || state == State::Turn || state == ByFire);
}

float HatcheryWorker::DistanceTo(const glm::vec3& place) const {
    return glm::distance(m_controller->Position(), place);
}

Routine HatcheryWorker::OnUpdate() {
    while (true) {
        switch (LotteryLogic::Draw(Day)) {
        case Choice::Look:
            co_await LookAfterSeed(LookAround);
            break;
        case Choice::Restless:
            co_await LookAfterSeed(Restless);
            break;
        case Choice::Idle:
            co_await SitByFire();
            break;
        case Choice::Walk:
            // Already there, so the loop draws again at once, without a wait.
            if (DistanceTo(m_pivot) <= Here) continue;
            co_await GoTo(m_pivot);
            co_await OnAnimation(State::Idle);
        }
    }
}

Routine HatcheryWorker::GoTo(glm::vec3 place) {
    // A second for each unit, but no less than one: 3.5 units take 3.5 seconds, 0.4 take 1.
    if (DistanceTo(place) >= Here) co_await OnMove(place, std::max(DistanceTo(place), 1.0f));
}

Routine HatcheryWorker::LookAfterSeed(State how) {
    co_await GoTo(m_point1->Position());
    co_await Seconds{OnTurn(m_seed->Position() - m_controller->Position())};
    co_await OnAnimation(how);
    co_await OnAnimation(State::Idle);
}

Routine HatcheryWorker::SitByFire() {
    // If the fire is drawn again while the worker is still there, it neither walks nor turns, and
    // only the rest begins anew.
    if (DistanceTo(m_point2->Position()) >= Here) {
        co_await GoTo(m_point2->Position());
        co_await Seconds{OnTurn(m_fireplace->Position() - m_controller->Position())};
    }
    PlayAnimation(ByFire, true);
    co_await Seconds{Random::Between(ShortestRest, LongestRest)};
}
