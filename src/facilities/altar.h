#pragma once

#include "core/i_update.h"
#include "workers/worker_base.h"
#include "workers/working_facility.h"

class AltarUI;

// Listens, and now and then calls for rain, which has always come sooner or later.
class AltarWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void OnCreate() override;

private:
    Ref<SceneObject> m_effectPoint;
    Ref<SceneObject> m_staff;
};

class Altar : public WorkingFacility<AltarWorker>, public IUpdate {
public:
    void Play() override;
    void OnUpdate(float dt) override;

    Ref<AltarUI> m_altarUI;
};
