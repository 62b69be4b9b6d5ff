/*
 * Collects the spots below the house and hands them to the worker once the base has added it.
 */
#include "facilities/cafe.h"

#include "activities/cafe_spot.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(Cafe);

WorkerBase* Cafe::AddWorker(SceneObject& worker) {
    for (CafeSpot* spot : m_unlockedBlock->GetAllInChildren<CafeSpot>(true)) m_spots.emplace_back(spot);
    WorkingFacility::AddWorker(worker);
    m_worker->m_spots = m_spots;
    return m_worker.Get();
}
