#include "facilities/garden.h"

#include "engine/scene_object.h"
#include "workers/garden_worker.h"

REGISTER_COMPONENT(Garden);

WorkerBase* Garden::AddWorker(SceneObject& worker) {
    m_worker = worker.Add<GardenWorker>();
    return m_worker.Get();
}

void Garden::Play() {
    if (!m_isPlayed && m_worker) StartRoutine(m_worker->OnUpdate());
    FacilitiesBase::Play();
}
