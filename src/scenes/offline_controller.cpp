/*
 * Adds the loading of the tables to the base's start-up steps and shows the restart popup once
 * they are finished.
 */
#include "scenes/offline_controller.h"

#include "common/tables/table_data_manager.h"
#include "engine/component_type.h"
#include "net/restart_popup.h"

REGISTER_COMPONENT(OfflineController);

void OfflineController::InitScheduler() {
    AppController::InitScheduler();
    RegisterScheduler("TableDataManager Load", [] { TableDataManager::Instance().Load(); });
}

void OfflineController::OnSchedulerFinished() { ShowRestartPopup(); }
