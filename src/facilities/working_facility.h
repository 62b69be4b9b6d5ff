#pragma once

#include "engine/scene_object.h"
#include "facilities/facilities_base.h"

// A facility whose worker is a T, which goes about its work from the day when that opens:
//
//     class Quarry : public WorkingFacility<QuarryWorker> {};
template<class T> class WorkingFacility : public FacilitiesBase {
public:
    void Play() override {
        if (!m_isPlayed && m_worker) StartRoutine(m_worker->OnUpdate());
        FacilitiesBase::Play();
    }

    Ref<T> m_worker;

protected:
    WorkerBase* AddWorker(SceneObject& worker) override {
        m_worker = worker.Add<T>();
        return m_worker.Get();
    }
};
