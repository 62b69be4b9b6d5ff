#pragma once

#include "activities/activity_spot.h"

// A seat of the cafe: a guest sits down, is served by CafeWorker, and beams.
class CafeSpot : public ActivitySpot {
public:
    CafeSpot() : ActivitySpot(HostType::CafeSpot, PathPoint::GateType::Cafe) {}
    using ActivitySpot::OnUpdate;

    bool m_take = false;   // the worker has handed over the cup
    bool m_sit = false;    // somebody sits here and waits for it
    bool m_drink = false;  // they have finished, or have been called away: the worker may go

protected:
    Routine SetPreparation(Guest guest, std::vector<int32_t> route) override;
    Routine OnUpdate() override;

private:
    Routine Drink(Guest guest);
};
