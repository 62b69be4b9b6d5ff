#pragma once

#include "workers/cafe_worker.h"
#include "workers/working_facility.h"

// Has a CafeSpot for each seat below its house.
class Cafe : public WorkingFacility<CafeWorker> {
public:
    std::vector<Ref<CafeSpot>> m_spots;

protected:
    WorkerBase* AddWorker(SceneObject& worker) override;
};
