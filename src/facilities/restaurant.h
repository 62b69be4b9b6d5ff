#pragma once

#include "workers/worker_base.h"
#include "workers/working_facility.h"

class FloatingUI;
class FoodStuff;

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
    void ShowSteam(bool on);  // over the pot, while something is cooked

    Ref<FloatingUI> m_floatingUI;
    Ref<FoodStuff> m_foodStuff;

    FIELDS_AFTER(FacilitiesBase, m_foodStuff)

private:
    void InviteGourmets();
};
