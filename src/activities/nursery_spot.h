#pragma once

#include "actors/pairing.h"
#include "core/i_update.h"

class ChildModel;
class NurseryWorker;

// Brings the children from the hatchery to the nursery: one is led by the nanny, the others find the way by themselves.
class NurserySpot : public Pairing, public IUpdate {
public:
    void OnUpdate(float dt) override;
    void HostSetting(CharacterBaseModel& target) override;

    // From now on she is there for them.
    void SetWorker(NurseryWorker* worker);
    // Those who only play there.
    static void SetDummyChildren();
    // Sends a guest from waypoint to waypoint. At the end they are free.
    void SetPreparation(ChildModel& character, std::vector<int32_t> navigation);

    // A way for that child to some place of the nursery. None when there is none.
    static std::vector<int32_t> WayOf(const ChildModel& child);

    Ref<NurseryWorker> m_worker;
    int m_preparationCount = 0;        // how many have arrived
    std::vector<int32_t> m_pathIds{};  // the waypoints of the hatchery

private:
    bool IsWaiting(const ChildModel& child) const;
};
