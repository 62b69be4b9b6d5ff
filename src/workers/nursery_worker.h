#pragma once

#include <deque>

#include "workers/worker_base.h"

class ChildModel;
class NurserySpot;

// The nanny. She leads children from the hatchery to the nursery, beckoning at each step, and has an eye on those who
// play there.
class NurseryWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void PickUp(ChildModel& target);  // leads that one next
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;

    Ref<NurserySpot> m_spot;
    Ref<ChildModel> m_pickUpChild;  // whom she leads
    std::deque<Ref<ChildModel>> m_pickUpChildren;
    Ref<SceneObject> m_slide;  // where a slide stands now and then

protected:
    float Pace(CharacterAnimationState walk) const override;

private:
    void TakeNext();
    Routine Lead(Ref<ChildModel> child);
    Routine Beckon(Ref<ChildModel> child);
    Routine Visit(Ref<ChildModel> child);
    Routine OnIdle(glm::vec3 position);
    Routine OnWattle(glm::vec3 target);
    void Onslide();
};
