/*
 * Gathers the shells and the NurserySpot from the unlocked house when the worker is added, and
 * gives the worker that spot. Play later gives the spot its worker in turn.
 */
#include "facilities/nursery.h"

#include "activities/nursery_spot.h"
#include "actors/swimmer_folk.h"
#include "engine/scene_object.h"
#include "facilities/growth_spot.h"
#include "workers/nursery_worker.h"

REGISTER_COMPONENT(Nursery);

WorkerBase* Nursery::AddWorker(SceneObject& worker) {
    for (GrowthSpot* shell : m_unlockedBlock->GetAllInChildren<GrowthSpot>(true)) m_shells.emplace_back(shell);
    m_spot = m_unlockedBlock->GetInChildren<NurserySpot>(true);
    m_worker = worker.Add<NurseryWorker>();
    m_worker->m_spot = m_spot;
    return m_worker.Get();
}

void Nursery::Play() {
    if (!m_isPlayed) SwimmerFolk::Invite(*this);
    // A spot that already has its worker is left alone.
    if (!m_isPlayed && m_worker && !m_spot->m_worker) {
        m_spot->SetWorker(m_worker.Get());
        NurserySpot::SetDummyChildren();
    }
    FacilitiesBase::Play();
}
