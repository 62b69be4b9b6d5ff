#pragma once

#include <string>
#include <string_view>

#include "core/mono_singleton.h"

class ChildData;
class ChildModel;

// Puts the player's children onto the island.
class HatcherySpot : public MonoSingleton<HatcherySpot> {
public:
    // All of them, on the waypoints of that group: "Hatchery-Child" or, once there is one, "Nursery-Child".
    void Init(const std::string& spawnGroup);
    // That one, on any waypoint of the group. Null without any.
    static ChildModel* PutOnAnyOf(std::string_view group, ChildData& child);
    // A newborn, at the hatchery. Null where it has no place.
    ChildModel* NewOne(ChildData& data);
};
