/*
 * Registers the loading of texts and tables behind the base class's own steps, and opens the
 * splash screen once the scheduler has finished.
 */
#include "scenes/splash_controller.h"

#include "common/tables/table_data_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "engine/component_type.h"
#include "scenes/ui_splash.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(SplashController);

void SplashController::InitScheduler() {
    AppController::InitScheduler();
    RegisterScheduler("Localization Init", &Localization::Init);
    RegisterScheduler("TableDataManager Load", [] { TableDataManager::Instance().Load(true); });
}

void SplashController::OnSchedulerFinished() {
    // Instance() is called for its effect alone: the manager exists before the splash screen
    // opens.
    SoundManager::Instance();  // knows what the player has switched off, also of the film
    UIManager::Instance().ShowUI<UISplash>();
}
