#pragma once

#include "player/capability_data.h"

// All modifiers in force. They follow from what the player owns: UserData::BuildCapability makes them anew, nobody
// changes them one by one. A rule has all that concern it applied to its amount:
//     cost = UserData::UserCapability->Apply(cost, Group::Failities, Coverage::All, Type::Decrease_Create_Cost);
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

    // An amount, a cost or a time after all that GetCapability finds for the same words, in its order.
    template<class... Words> BigInt Apply(BigInt amount, Words... words) const {
        for (const CapabilityData* each : GetCapability(words...)) amount = each->Apply(amount);
        return amount;
    }
    // The same for an item's amount, coverage after coverage, without the luck that ItemLogic adds.
    BigInt ApplyToItem(BigInt amount, int32_t itemID, std::initializer_list<Coverage> coverages) const;

    void Increase(int32_t capabilityID, int32_t value, int32_t times = 1);
    // The same for a kind of which the tables have one.
    void IncreaseOfflineTime(int32_t value);
    void DecreaseFacilitiesUpgradeCost(int32_t value);

    // The seconds that players may stay away longer.
    int32_t GetOfflineAllowableIncreasedTime() const;
};

namespace UserData {
extern std::shared_ptr<CapabilityContainer> UserCapability;
}
