#pragma once

#include "common/lottery_logic.h"
#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/routine.h"

class DummyModel;

// Where somebody leaps into a pool, ahead of the spot. Its children are the marks of a round through the water, which
// is known by its layer.
class SwimmingSpot : public Component {
public:
    void OnCreate() override;

    // A leap, and a while in the water: on the back, or swimming a round.
    Routine OnDiving(Ref<DummyModel> model);

    float m_swimmingTime = 10;
    Ref<SceneObject> m_step;  // over which they come out of the water
    std::vector<Ref<SceneObject>> m_points;
    LotteryLogic::Weights<bool> m_weightTable{{true, 1000}, {false, 1000}};  // true: they float

    FIELDS(m_swimmingTime, m_step)

private:
    Routine Leap(Ref<DummyModel> model);
    void Swim(SceneObject& body) const;
};
