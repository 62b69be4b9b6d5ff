/*
 * Shows the worker at once, waits for the view's clip to end, and then plays the sound and the
 * effect.
 */
#include "workers/worker_level_up.h"

#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(WorkerLevelUp);

Routine WorkerLevelUp::LevelUp(int32_t workerID) {
    constexpr float EffectSeconds = 5;
    const Ref self(this);
    const float view = Begin();
    ShowWorker(workerID);
    co_await Seconds{view};

    // The show may be destroyed during the wait, so self is asked before Owner() is touched.
    if (!self || !Owner()->IsActive()) co_return;
    SoundManager::Instance().PlaySFX("Sound/FX/SD_BG_etc1");
    ResourceManager::SpawnEffect("Prefab/FX/FX_CH_level up", Owner()->Position(), EffectSeconds, Owner());
    if (m_autoDestroy) Owner()->DestroyNow();
}
