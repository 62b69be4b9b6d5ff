/*
 * A facility that keeps its worker by exact type, so that it can update the worker itself.
 */
#pragma once

#include "core/i_update.h"
#include "facilities/facilities_base.h"
#include "workers/fishing_hole_worker.h"

class FishingHole : public FacilitiesBase, public IUpdate {
public:
    void OnUpdate(float dt) override;

    Ref<FishingHoleWorker> m_worker;

protected:
    WorkerBase* AddWorker(SceneObject& worker) override;
};
