#pragma once

#include "activities/activity_spot.h"

class SoundHallWorker;

// The lawn before the stage. SoundHallWorker performs whenever it is ready, for whoever has come, or for nobody.
class SoundHallSpot : public ActivitySpot {
public:
    SoundHallSpot() : ActivitySpot(HostType::SoundHallSpot, PathPoint::GateType::SoundHall) {}
    using ActivitySpot::OnUpdate;

    // There are no concerts without one. From now on they live by their routine.
    void SetWorker(SoundHallWorker* worker);

    void OnCreate() override;

    Ref<SceneObject> m_lookAt;              // what the audience looks at
    std::vector<Ref<SceneObject>> m_spots;  // their places
    Ref<SoundHallWorker> m_worker;

    FIELDS_AFTER(ActivitySpot, m_lookAt, m_spots)

protected:
    int Places(size_t candidates) const override;
    bool IsOpen() const override { return bool(m_worker); }
    Routine SetPreparation(Guest guest, std::vector<int32_t> route) override;
    Routine OnUpdate() override;

private:
    Routine Leave(Guest guest);
};
