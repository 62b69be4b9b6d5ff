/*
 * Ticks the scene's IUpdate objects from a kept list.
 */
#include "core/i_update.h"

#include "engine/scene.h"
#include "engine/world.h"

void Updates::Advance(float dt) {
    if (std::exchange(m_refeshUpdater, false)) {
        const std::vector<IUpdate*> found = Scenes::Active().FindAll<IUpdate>(true);
        m_found.assign(found.begin(), found.end());
    }
    // A Refresh called from within OnUpdate only sets the flag, so this list stays as it is until
    // the next Advance.
    for (const Ref<IUpdate>& each : m_found) {
        IUpdate* const update = each.Get();
        if (!update) continue;
        try {
            update->OnUpdate(dt);
        } catch (...) {
            World::ReportException(dynamic_cast<const Object*>(update), "OnUpdate");
        }
    }
}
