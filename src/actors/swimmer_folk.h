#pragma once

#include "actors/passer_by.h"

class SwimmingSpot;

// Comes running, leaps into a pool, and runs home again.
class SwimmerFolk : public PasserBy {
public:
    SwimmerFolk() { travelerID = "SwimmerFolk"; }

    // Has the one of a facility come some time after its opening. It doesn't matter if nobody swims there.
    static void Invite(Component& facility);

    Routine OnSwimming(float duration);  // seconds of the way there …
    Routine OnRetrun(float duration);    // … and back

    Ref<SwimmingSpot> m_spot;

    FIELDS(m_spot)

protected:
    Routine Stay() override { return OnSwimming(10); }
};
