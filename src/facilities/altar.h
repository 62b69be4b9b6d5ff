#pragma once

#include "core/i_update.h"
#include "workers/altar_worker.h"
#include "workers/working_facility.h"

class AltarUI;

class Altar : public WorkingFacility<AltarWorker>, public IUpdate {
public:
    void Play() override;
    void OnUpdate(float dt) override;

    Ref<AltarUI> m_altarUI;
};
