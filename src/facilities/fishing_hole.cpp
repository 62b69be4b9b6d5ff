/*
 * Passes its updates on to the worker, but only while m_isPlayed is set and its object is active.
 */
#include "facilities/fishing_hole.h"

#include "engine/scene_object.h"

REGISTER_COMPONENT(FishingHole);

void FishingHole::OnUpdate(float /*dt*/) {
    if (m_worker && m_isPlayed && Owner()->IsActive()) m_worker->OnUpdate();
}

WorkerBase* FishingHole::AddWorker(SceneObject& worker) {
    m_worker = worker.Add<FishingHoleWorker>();
    return m_worker.Get();
}
