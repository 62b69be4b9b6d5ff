#pragma once

#include "facilities/working_facility.h"
#include "workers/cafe_worker.h"

// Has a CafeSpot for each seat below its house.
class Cafe : public WorkingFacility<CafeWorker> {
public:
    std::vector<Ref<CafeSpot>> m_spots;

protected:
    WorkerBase* AddWorker(SceneObject& worker) override;
};
