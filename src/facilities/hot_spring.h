#pragma once

#include "workers/hot_spring_worker.h"
#include "workers/working_facility.h"

class HotSpring : public WorkingFacility<HotSpringWorker> {
public:
    void Play() override;

    Ref<HotSpringSpot> m_upStairsSpot, m_downStairsSpot;  // the upper and the lower pool

    FIELDS_AFTER(FacilitiesBase, m_upStairsSpot, m_downStairsSpot)
};
