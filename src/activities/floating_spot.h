#pragma once

#include "activities/activity_spot.h"

// A pond where somebody swims as soon as there is anybody to do so. Its children are the way through the water.
class FloatingSpot : public ActivitySpot {
public:
    FloatingSpot() : ActivitySpot(HostType::FloatingSpot, PathPoint::GateType::None) { m_range = {0, 0}; }
    using ActivitySpot::OnUpdate;

    void OnCreate() override;

    float m_floatingTime = 10;                 // seconds on the back
    float m_swimmingTime = 10;                 // seconds out there, and as many back
    Ref<PathPoint> m_entryPoint, m_exitPoint;  // the waypoints by which they come and go
    std::vector<Ref<SceneObject>> m_points;    // the spot itself first

    FIELDS(m_floatingTime, m_swimmingTime, m_entryPoint, m_exitPoint)

protected:
    std::vector<CharacterModel*> Candidates() const override;  // the nearest first
    PathPoint* Gate() const override { return m_entryPoint.Get(); }
    Routine SetPreparation(Guest guest, std::vector<int32_t> route) override;
    Routine OnUpdate() override;

private:
    Routine Swim(Guest guest, bool back);
    void Leave(CharacterModel& guest);
};
