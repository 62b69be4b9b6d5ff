#include "scenes/splash_controller.h"

#include "common/tables/table_data_manager.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(SplashController);

void SplashController::InitScheduler() {
    AppController::InitScheduler();
    RegisterScheduler("Localization Init", &Localization::Init);
    RegisterScheduler("TableDataManager Load", [] { TableDataManager::Instance().Load(true); });
}

void SplashController::OnSchedulerFinished() {
    if (UIManager::Instance().ShowUI("UISplash")) return;
    SceneController::Title(true, {}, [] { SceneController::AppFirst = true; });
}
