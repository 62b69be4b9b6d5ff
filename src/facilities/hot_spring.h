/*
 * A working facility with two pools, both of which Play hands to the same worker.
 */
#pragma once

#include "facilities/working_facility.h"
#include "workers/hot_spring_worker.h"

class HotSpring : public WorkingFacility<HotSpringWorker> {
public:
    void Play() override;

    Ref<HotSpringSpot> m_upStairsSpot, m_downStairsSpot;  // the upper and the lower pool

    FIELDS_AFTER(FacilitiesBase, m_upStairsSpot, m_downStairsSpot)
};
