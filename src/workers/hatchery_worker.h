#pragma once

#include "workers/worker_base.h"

// Keeps the eggs warm, and goes to the seed bed to hear whether somebody stirs.
class HatcheryWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;

    Ref<SceneObject> m_point1, m_point2;  // before the bed, and by the fire
    Ref<SceneObject> m_fireplace, m_seed;

private:
    float DistanceTo(const glm::vec3& place) const;
    Routine GoTo(glm::vec3 place);
    Routine LookAfterSeed(CharacterAnimationState how);
    Routine SitByFire();
};
