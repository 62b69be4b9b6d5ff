#pragma once

#include "workers/worker_base.h"

// Stirs, and now and then tastes what is missing: salt.
class RestaurantWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void OnCreate() override;

private:
    Ref<SceneObject> m_effectPoint;  // where the salt falls
};
