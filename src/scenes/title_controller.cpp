#include "scenes/title_controller.h"

#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(TitleController);

namespace {
constexpr float ShownFor = 3;  // seconds, without its screen
}

void TitleController::InitScheduler() {
    AppController::InitScheduler();
    RegisterScheduler("SoundManager Init", [] { SoundManager::Instance().Init(); });
}

void TitleController::OnSchedulerFinished() {
    if (UIManager::Instance().ShowUI("UITitle")) return;
    CallLater("Main", ShownFor, [] { SceneController::Main(); });
}
