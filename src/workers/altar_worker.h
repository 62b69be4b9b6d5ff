#pragma once

#include "workers/worker_base.h"

// Listens, and now and then calls for rain, which has always come sooner or later.
class AltarWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void OnCreate() override;

private:
    Ref<SceneObject> m_effectPoint;
    Ref<SceneObject> m_staff;
};
