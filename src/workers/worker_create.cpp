/*
 * Brings a new worker in by seed: the camera follows the dandelion while the view's clip runs,
 * then the worker takes its place, and the show destroys itself three seconds later.
 */
#include "workers/worker_create.h"

#include "core/camera_manager.h"
#include "core/sound_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(WorkerCreate);

Routine WorkerCreate::Intro(int32_t workerID) {
    constexpr float JoySeconds = 3;
    const float arrival = Begin();
    m_dandelion->Play();
    CameraManager::Instance().m_worldCamera->SetHero(m_dandelion->Owner());
    co_await Seconds{arrival};

    m_dandelion->Owner()->SetActive(false);
    SoundManager& sounds = SoundManager::Instance();
    // Without a model for this id, only the second sound is heard.
    if (ShowWorker(workerID)) sounds.PlaySFX("Sound/FX/Tutorial/SD_Npc_Happy");
    sounds.PlaySFX("Sound/FX/SD_BG_etc1");
    co_await Seconds{JoySeconds};
    Owner()->DestroyNow();
}
