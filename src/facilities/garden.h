#pragma once

#include "facilities/facilities_base.h"

class GardenWorker;

// The botanical garden. Its beds stand below the one who tends them.
class Garden : public FacilitiesBase {
public:
    void Play() override;

    Ref<GardenWorker> m_worker;

protected:
    WorkerBase* AddWorker(SceneObject& worker) override;
};
