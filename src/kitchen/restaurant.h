#pragma once

#include "facilities/working_facility.h"
#include "workers/restaurant_worker.h"

class FloatingUI;
class FoodStuff;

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
