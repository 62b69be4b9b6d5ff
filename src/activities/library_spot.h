#pragma once

#include "activities/activity_spot.h"

// Before the great book of the library, where somebody stops for a page.
class LibrarySpot : public ActivitySpot {
public:
    LibrarySpot() : ActivitySpot(HostType::LibrarySpot, PathPoint::GateType::Library) {}
    using ActivitySpot::OnUpdate;

    Ref<SceneObject> m_gate;  // the door, by which they come and go

    FIELDS_AFTER(ActivitySpot, m_gate)

protected:
    Routine SetPreparation(Guest guest, std::vector<int32_t> route) override;
    Routine OnUpdate() override;

private:
    Routine Leave(Guest guest);
};
