/*
 * A facility with an AltarWorker, updated regularly for the sake of its floating display.
 */
#pragma once

#include "core/i_update.h"
#include "facilities/working_facility.h"
#include "workers/altar_worker.h"

class AltarUI;

class Altar : public WorkingFacility<AltarWorker>, public IUpdate {
public:
    void Play() override;
    void OnUpdate(float dt) override;

    Ref<AltarUI> m_altarUI;
};
