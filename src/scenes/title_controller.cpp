#include "scenes/title_controller.h"

#include "core/scene_controller.h"
#include "core/sound_manager.h"

REGISTER_COMPONENT(TitleController);

namespace {
constexpr float ShownFor = 3;  // seconds
}

void TitleController::InitScheduler() {
    AppController::InitScheduler();
    RegisterScheduler("SoundManager Init", [] { SoundManager::Instance().Init(); });
}

void TitleController::OnSchedulerFinished() {
    CallLater("Main", ShownFor, [] { SceneController::Main(); });
}
