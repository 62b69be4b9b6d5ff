#pragma once

#include "workers/worker_base.h"
#include "workers/working_facility.h"

class FloatingUI;

// Stirs, and now and then tastes what is missing: salt.
class RestaurantWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void OnCreate() override;

private:
    Ref<SceneObject> m_effectPoint;  // where the salt falls
};

// Has a bubble that leads to the whale's kitchen.
class Restaurant : public WorkingFacility<RestaurantWorker> {
public:
    void Play() override;

    Ref<FloatingUI> m_floatingUI;
};
