/*
 * Walks a worker to a starting mark, then loops for good, either idling or casting a spell from
 * one of two places. OnCreate looks up the marks and fills the clip table before the loop needs
 * them. OnUpdate picks the place and leaves the spell to Cast, which goes on to ShowBird when the
 * spell succeeds. Each step is awaited, so moves, clips and the bird's flight follow one another.
 */
#include "workers/magic_school_worker.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(MagicSchoolWorker);

namespace {
using State = CharacterAnimationState;

constexpr State Gather = State::Event1, Magic = State::Event2, Disappointment = State::Event3;
constexpr float WaySeconds = 5, EffectSeconds = 10;
}  // namespace

void MagicSchoolWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_intro = Mark("Intro");
    m_magicPoint1 = Mark("MagicPoint1");
    m_magicPoint2 = Mark("MagicPoint2");
    m_effectPoint = Owner()->Find("EffectPoint");
    m_bird = Mark("MagicBirdPath");
    m_animation->m_stateNames = {{State::Idle, {{"MN_BS_00_Idle", 10000}}},
                                 {State::Walk, {{"MN_BS_00_Walk", 10000}}},
                                 {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
                                 {State::Clap, {{"MN_BS_00_Clap", 10000}}},
                                 {Gather, {{"NP_WI_00_Gather", 10000}}},
                                 {Magic, {{"NP_WI_00_Magic", 10000}}},
                                 {Disappointment, {{"NP_WI_00_Disappointmen", 10000}}}};
    PlayAnimation(State::Idle, false);
}

Routine MagicSchoolWorker::OnUpdate() {
    co_await OnMove(m_intro->Position(), WaySeconds);
    co_await OnAnimation(State::Idle);
    for (bool isFirst = true;;) {
        if (LotteryLogic::Draw<bool>({{true, 5000}, {false, 5000}})) {
            co_await OnAnimation(State::Idle);
            continue;
        }
        const glm::vec3 place = (isFirst ? m_magicPoint1 : m_magicPoint2)->Position();
        // Flipped only when a spell is about to be cast, so idle rounds in between don't disturb
        // the change of sides.
        isFirst = !isFirst;
        // The distance serves as the seconds: a place 4 units away takes 4 seconds.
        co_await OnMove(place, glm::distance(m_controller->Position(), place));
        co_await Cast();
    }
}

Routine MagicSchoolWorker::Cast() {
    co_await Seconds{OnTurn(m_effectPoint->Position() - m_controller->Position())};
    co_await OnAnimation(Gather);
    co_await OnAnimation(Magic);
    // Failure outweighs success by 5000 to 3000.
    const bool success = LotteryLogic::Draw<bool>({{false, 5000}, {true, 3000}});
    ResourceManager::SpawnEffect(success ? "Prefab/FX/FX_CH_Magic" : "Prefab/FX/FX_CH_MagicFail", EffectSeconds,
                                 &*m_effectPoint);
    if (success)
        co_await ShowBird();
    else
        co_await OnAnimation(Disappointment);
}

Routine MagicSchoolWorker::ShowBird() {
    m_bird->SetActive(true);
    auto& flight = m_bird->Need<ClipPlayer>();
    flight.Play();
    co_await OnAnimation(State::Clap);
    while (flight.IsPlaying()) co_await OnAnimation(State::Idle);
    // The loop above asks about the flight only between two idles, so the bird is hidden when the
    // idle during which it finished is over.
    m_bird->SetActive(false);
}
