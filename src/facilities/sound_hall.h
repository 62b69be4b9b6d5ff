#pragma once

#include "facilities/facilities_base.h"

class SoundHallSpot;
class SoundHallWorker;

// Has the SoundHallSpot of its lawn below its house.
class SoundHall : public FacilitiesBase {
public:
    void Play() override;

    Ref<SoundHallWorker> m_worker;
    Ref<SoundHallSpot> m_spot;

protected:
    WorkerBase* AddWorker(SceneObject& worker) override;
};
