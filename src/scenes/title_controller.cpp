/*
 * Adds the start of sound and advertisements to the base class's steps, opens the title screen
 * when they are done, and tells others whether the passing clip has ended.
 */
#include "scenes/title_controller.h"

#include "core/sound_manager.h"
#include "engine/clip_player.h"
#include "scenes/ui_title.h"
#include "shop/advertisement_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(TitleController);

void TitleController::InitScheduler() {
    AppController::InitScheduler();
    RegisterScheduler("SoundManager Init", [] { SoundManager::Instance().Init(); });
    RegisterScheduler("AdvertisementManager Init", [] { AdvertisementManager::Instance().Init(); });
}

void TitleController::OnSchedulerFinished() { UIManager::Instance().ShowUI<UITitle>(); }

bool TitleController::HasWhalePassed() const {
    // Without a player or a default clip there is nothing to wait for, so it counts as passed.
    const auto* clip = m_passing ? m_passing->DefaultClip() : nullptr;
    return !clip || clip->IsOver();
}
