#pragma once

#include "core/i_update.h"
#include "facilities/working_facility.h"
#include "workers/nest_worker.h"

class FloatingUI;

// Holds a present for the player every day.
class Nest : public WorkingFacility<NestWorker>, public IUpdate {
public:
    void OnUpdate(float dt) override;

    Ref<FloatingUI> m_floatingUI;  // while it does

private:
    bool IsFull() const;
    void SetFloatingUI();
};
