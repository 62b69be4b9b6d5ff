#pragma once

#include "core/i_update.h"
#include "workers/nest_worker.h"
#include "workers/working_facility.h"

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
