#pragma once

#include "activities/activity_spot.h"

class ClipPlayer;
class HotSpringWorker;

// A board over hot water. Somebody goes through the bath house onto it, and thinks twice, until HotSpringWorker helps.
class HotSpringSpot : public ActivitySpot {
public:
    HotSpringSpot() : ActivitySpot(HostType::HotSpringSpot, PathPoint::GateType::HotSpring) {}
    using ActivitySpot::OnUpdate;

    // The board, with a CharacterAnimationEvent. Its clip of the spot's name takes the child "Diver" into the water.
    Ref<ClipPlayer> m_diving;
    Ref<SceneObject> m_gateSpot, m_doorSpot;    // before the bath house, and its door
    Ref<SceneObject> m_floorSpot;               // behind it, where they come out again
    std::vector<Ref<SceneObject>> m_divingWay;  // from there to the end of the board
    Ref<HotSpringWorker> m_worker;
    bool m_stay = false;  // somebody stands there
    bool m_push = false;  // and no longer

    FIELDS_AFTER(ActivitySpot, m_diving, m_gateSpot, m_doorSpot, m_floorSpot, m_divingWay)

protected:
    bool IsOpen() const override { return bool(m_worker); }
    std::vector<CharacterModel*> Candidates() const override;  // only the first one
    Routine SetPreparation(Guest guest, std::vector<int32_t> route) override;
    Routine OnUpdate() override;

private:
    Routine Bathe(Guest guest);
    Routine GoInside(Guest guest);
    Routine Dive(Guest guest);
    Routine ComeOut(Guest guest);
};
