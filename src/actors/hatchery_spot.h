#pragma once

#include <string>

#include "core/mono_singleton.h"

class ChildData;
class ChildModel;

// Puts the player's children onto the island.
class HatcherySpot : public MonoSingleton<HatcherySpot> {
public:
    // All of them, on the waypoints of that group: "Hatchery-Child" or, once there is one, "Nursery-Child".
    void Init(const std::string& spawnGroup);
    // A newborn, at the hatchery. Null where it has no place.
    ChildModel* NewOne(ChildData& data);
};
