#pragma once

#include "facilities/cafe_worker.h"
#include "facilities/working_facility.h"

// Has a CafeSpot for each seat below its house.
class Cafe : public WorkingFacility<CafeWorker> {
public:
    std::vector<Ref<CafeSpot>> m_spots;

protected:
    WorkerBase* AddWorker(SceneObject& worker) override;
};
