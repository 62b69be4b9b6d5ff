#include "core/app_controller.h"

#include "core/app_scheduler_controller.h"

void AppController::OnCreate() { InitScheduler(); }

void AppController::OnStart() {
    if (m_units.empty()) return OnSchedulerFinished();
    // The steps outlive the scene; its controller may not.
    AppSchedulerController::Load(m_units, WhileThere(this, &AppController::OnSchedulerFinished));
}
