/*
 * Plays a guest's meal as a chain of coroutines: eating and drinking by weighted lot, each awaited
 * for its own length, then the walk to the exit and the leaving.
 */
#include "actors/gastronomer_folk.h"

#include "actors/dummy_model.h"
#include "engine/random.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(GastronomerFolk);

namespace {
using State = CharacterAnimationState;
}

Routine GastronomerFolk::OnDeliciousMeal(float duration) {
    constexpr float EatSeconds = 3.3133f, DrinkSeconds = 1.967f;
    const float count = Random::Between(m_doingRange.x, m_doingRange.y);
    // A count of 3.4 gives four rounds, for done from 0 to 3. A round in which Choice fails still
    // counts, but takes no time.
    for (int done = 0; static_cast<float>(done) < count; ++done) {
        std::string action;
        if (!LotteryLogic::Choice(m_weightTable, action)) continue;
        const bool eats = action == "eat";
        m_model->PlayAnimation(eats ? State::Eat : State::Drink, true);
        co_await Seconds{eats ? EatSeconds : DrinkSeconds};
    }
    co_await OnRetrun(duration);
}

Routine GastronomerFolk::OnRetrun(float duration) {
    if (FindWayFrom(*m_exit)) {
        m_model->PlayAnimation(State::Walk, true);
        // The way was found from the exit, so it is walked in reverse; without one, the same time
        // passes before leaving.
        co_await Walk(Owner(), {m_navigation.rbegin(), m_navigation.rend()}, duration);
    } else {
        co_await Seconds{duration};
    }
    co_await Leave();
}
