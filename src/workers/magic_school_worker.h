#pragma once

#include "workers/worker_base.h"

// Casts spells over the cauldron, from one side and the other. Some become a bird.
class MagicSchoolWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void OnCreate() override;

private:
    Routine Cast();
    Routine ShowBird();

    Ref<SceneObject> m_intro, m_magicPoint1, m_magicPoint2;
    Ref<SceneObject> m_effectPoint;  // what the spells are cast on
    Ref<SceneObject> m_bird;         // flies by a clip of its own
};
