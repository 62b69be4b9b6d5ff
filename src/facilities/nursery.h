#pragma once

#include "facilities/facilities_base.h"

class GrowthSpot;
class NurserySpot;
class NurseryWorker;

// Where children play until they are grown, and the shells in which they grow up. The NurserySpot and the GrowthSpots
// stand below its house.
class Nursery : public FacilitiesBase {
public:
    void Play() override;

    Ref<NurseryWorker> m_worker;
    Ref<NurserySpot> m_spot;
    std::vector<Ref<GrowthSpot>> m_shells;

protected:
    WorkerBase* AddWorker(SceneObject& worker) override;
};
