/*
 * Runs as one endless routine that draws by lot, round after round, between the butterfly and a
 * bed. Chase and Tend are awaited to their end, so walks, turns and animations follow one another.
 * How far a bed has grown isn't kept here: Tend asks GrowingPlants and hands the watering to it.
 */
#include "workers/garden_worker.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "engine/picture/model_renderer.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "workers/growing_plants.h"

REGISTER_COMPONENT(GardenWorker);

namespace {
using State = CharacterAnimationState;

constexpr State Plant = State::Event1, Water = State::Event2, ChaseIt = State::Event3;
constexpr float SecondsPerUnit = 0.8f;
constexpr float ArmLength = 1;  // so far from a bed
constexpr int32_t WaterOnce = 1;
}  // namespace

void GardenWorker::OnCreate() {
    WorkerBase::OnCreate();
    Owner()->GetAllInChildren<ModelRenderer>(true);  // have made their parts by now
    m_butterfly = Owner()->Find("FX_CH_ButterFly");
    m_effectPoint = Owner()->Find("EffectPoint");
    for (GrowingPlants* bed : Owner()->GetAllInChildren<GrowingPlants>(true)) m_growingPlants.emplace_back(bed);
    m_animation->m_stateNames = {
        {State::Idle, {{"NP_GD_00_Wipe", 10000}}},     {State::Walk, {{"MN_BS_00_Walk", 10000}}},
        {State::Turn, {{"MN_BS_00_TurnStep", 10000}}}, {Plant, {{"NP_GD_00_Plant", 10000}}},
        {Water, {{"NP_GD_00_Watering", 10000}}},       {ChaseIt, {{"NP_GD_00_Chase", 10000}}}};
    PlayAnimation(State::Idle, true);
}

Routine GardenWorker::OnUpdate() {
    // The size is no bed's index, so nothing is held back from the first draw.
    size_t last = m_growingPlants.size();  // never the same bed twice in a row
    while (true) {
        const size_t next = Random::Between(0, static_cast<int>(m_growingPlants.size()));
        // Half the rounds go to the butterfly. If the lot falls on the last bed again, the loop
        // draws anew without a wait.
        if (LotteryLogic::Draw<bool>({{false, 5000}, {true, 5000}})) {
            co_await Chase();
        } else if (next != last) {
            last = next;
            co_await Tend(m_growingPlants[next]);
        }
    }
}

Routine GardenWorker::Chase() {
    const glm::vec2 aside = Random::InDisc();
    co_await GoTo(m_butterfly->Position() + glm::vec3(aside.x, 0, aside.y));
    co_await OnAnimation(ChaseIt);
    co_await MayRest();
}

Routine GardenWorker::Tend(Ref<GrowingPlants> bed) {
    const glm::vec3 flowers = bed->Owner()->Position();
    // Stops one unit short of the bed: from x = 0 to flowers at x = 5 it goes to x = 4.
    co_await GoTo(flowers - ArmLength * glm::normalize(flowers - m_controller->Position()));
    co_await Seconds{OnTurn(flowers - m_controller->Position())};  // the way there may have led round a corner
    if (!bed->IsPlanted()) {
        co_await OnAnimation(Plant);
        co_await MayRest();
    }
    co_await OnAnimation(Water);
    // Only this makes the bed planted, as IsPlanted asks for more than 0; the Plant animation
    // changes no record.
    bed->Growing(WaterOnce);
    co_await MayRest();
}

Routine GardenWorker::GoTo(glm::vec3 place) {
    // Five units take 4 seconds; one unit would take 0.8 and gets 1.
    co_await OnMove(place, std::max(SecondsPerUnit * glm::distance(m_controller->Position(), place), 1.0f));
}

Routine GardenWorker::MayRest() {
    if (LotteryLogic::Draw<bool>({{true, 3000}, {false, 7000}})) co_await OnAnimation(State::Idle);
}
