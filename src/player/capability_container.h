#pragma once

#include "player/capability_data.h"

// All modifiers in force. They follow from what the player owns: UserData::BuildCapability makes them anew, nobody
// changes them one by one. A rule asks for those that concern it and passes its amount through them in order:
//     for (const CapabilityData* each : UserData::UserCapability->GetCapability(group, coverage, type))
//         cost = each->Calculator(cost);
class CapabilityContainer : public ContainerBase<int32_t, CapabilityData> {
public:
    using Group = CapabilityData::CapabilityGroup;
    using Coverage = CapabilityData::CoverageType;
    using Type = CapabilityData::CapabilityType;
    using List = std::vector<CapabilityData*>;

    List GetCapability(Group group, Coverage coverage, Type type) const;
    List GetCapability(Group group, Type type) const;
    List GetCapability(Group group, Coverage coverage) const;
    List GetCapability(Group group) const;
    List GetCapability(Coverage coverage) const;
    List GetCapability(Type type) const;  // as they came, whatever their layer

    void Increase(int32_t capabilityID, int32_t value, int32_t times = 1);
    // The same for a kind of which the tables have one.
    void IncreaseOfflineTime(int32_t value);
    void DecreaseFacilitiesUpgradeCost(int32_t value);

    // The seconds that players may stay away longer.
    int32_t GetOfflineAllowableIncreasedTime() const;
};
