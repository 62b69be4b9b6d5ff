/*
 * Joins the hall's worker to the spot found under the unlocked block. AddWorker must have stored
 * both before Play can seat the worker, which it does only if the spot has none.
 */
#include "facilities/sound_hall.h"

#include "activities/sound_hall_spot.h"
#include "engine/scene_object.h"
#include "workers/sound_hall_worker.h"

REGISTER_COMPONENT(SoundHall);

WorkerBase* SoundHall::AddWorker(SceneObject& worker) {
    m_spot = m_unlockedBlock->GetInChildren<SoundHallSpot>(true);
    m_worker = worker.Add<SoundHallWorker>();
    m_worker->m_spot = m_spot;
    return m_worker.Get();
}

void SoundHall::Play() {
    if (!m_isPlayed && m_worker && !m_spot->m_worker) m_spot->SetWorker(m_worker.Get());
    FacilitiesBase::Play();
}
