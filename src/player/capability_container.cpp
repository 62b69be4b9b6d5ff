/*
 * Finds the modifiers that concern a rule and stacks new grants into them. The lookups filter the
 * container's records and, except for the one by type alone, sort them by layer, which is the
 * order in which Apply runs an amount through them. Increase is the way in for grants: one record
 * for each capability ID, created by the first grant and stacked by later ones. The lists hold
 * pointers to the container's records, so they must not be kept across a rebuild.
 */
#include "player/capability_container.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "data/signed_in.h"

namespace {
template<class Records, class IsMeant> CapabilityContainer::List InLayers(Records&& records, IsMeant isMeant) {
    CapabilityContainer::List found;
    // Inserting at the upper bound keeps records of the same layer in container order: layers
    // 1000, 1, 1 become 1, 1, 1000, with the two ones in their old order.
    for (CapabilityData& each : records)
        if (isMeant(each))
            found.insert(std::ranges::upper_bound(found, each.m_layer, {}, &CapabilityData::m_layer), &each);
    return found;
}

// The one modifier of a type, if the tables have exactly one.
const DSCapability* FindOnly(std::string_view group, std::string_view type) {
    // The search goes on after a match, because only a second one shows that the type is
    // ambiguous. An empty group accepts rows of any group.
    const DSCapability* found = nullptr;
    for (const DSCapability& row : TableDataManager::TableOf<DSCapability>()) {
        if (!GameUtil::IsSameWord(row.CapabilityType, type)) continue;
        if (!group.empty() && !GameUtil::IsSameWord(row.CapabilityGroup, group)) continue;
        if (found) {
            Log::Error("capabilities {} and {} are both {}: neither is applied", found->Key(), row.Key(), type);
            return nullptr;
        }
        found = &row;
    }
    if (!found) Log::Error("there is no capability {}", type);
    return found;
}
}  // namespace

std::shared_ptr<CapabilityContainer> UserData::UserCapability = OfPlayer(UserCapability);

// Coverage is compared exactly. All is a value like the others here, not a wildcard: asking for
// Blowhole doesn't find records that cover All.
CapabilityContainer::List CapabilityContainer::GetCapability(Group group, Coverage coverage, Type type) const {
    return InLayers(GetAll(), [=](const CapabilityData& each) {
        return each.m_capabilityGroup == group && each.m_coverageType == coverage && each.m_capabilityType == type;
    });
}

CapabilityContainer::List CapabilityContainer::GetCapability(Group group, Type type) const {
    return InLayers(GetAll(), [=](const CapabilityData& each) {
        return each.m_capabilityGroup == group && each.m_capabilityType == type;
    });
}

CapabilityContainer::List CapabilityContainer::GetCapability(Group group, Coverage coverage) const {
    return InLayers(GetAll(), [=](const CapabilityData& each) {
        return each.m_capabilityGroup == group && each.m_coverageType == coverage;
    });
}

CapabilityContainer::List CapabilityContainer::GetCapability(Group group) const {
    return InLayers(GetAll(), [=](const CapabilityData& each) { return each.m_capabilityGroup == group; });
}

CapabilityContainer::List CapabilityContainer::GetCapability(Coverage coverage) const {
    return InLayers(GetAll(), [=](const CapabilityData& each) { return each.m_coverageType == coverage; });
}

CapabilityContainer::List CapabilityContainer::GetCapability(Type type) const {
    List found;
    for (CapabilityData& each : GetAll())
        if (each.m_capabilityType == type) found.push_back(&each);
    // Without sorting, this suits uses where the order doesn't matter.
    return found;
}

BigInt CapabilityContainer::ApplyToItem(BigInt amount, int32_t itemID,
                                        std::initializer_list<Coverage> coverages) const {
    for (const Coverage coverage : coverages)
        for (const CapabilityData* each : GetCapability(Group::Item, coverage, Type::Increase_Probability))
            if (each->Data->Value == itemID) amount = each->Apply(amount);
    return amount;
}

void CapabilityContainer::Increase(int32_t capabilityID, int32_t value, int32_t times) {
    if (times <= 0) return;
    if (CapabilityData* there = Get(capabilityID)) {
        CapabilityData::Increase(*there, value, times);
        return;
    }
    // Create already counts as the first grant, so only the rest is stacked: 3 times on a missing
    // record is one Create and an Increase by 2.
    CapabilityData& added = Add(CapabilityData::Create(capabilityID, value));
    if (times > 1) CapabilityData::Increase(added, value, times - 1);
}

void CapabilityContainer::IncreaseOfflineTime(int32_t value) {
    // When the row is missing or ambiguous, FindOnly has logged it and nothing is granted.
    if (const DSCapability* row = FindOnly({}, "increase_offline_time")) Increase(row->Key(), value);
}

void CapabilityContainer::DecreaseFacilitiesUpgradeCost(int32_t value) {
    if (const DSCapability* row = FindOnly("facilities", "decrease_upgrade_cost")) Increase(row->Key(), value);
}

int32_t CapabilityContainer::GetOfflineAllowableIncreasedTime() const {
    // Starting from 0 leaves just the added seconds: grants of 3600 and 1800 give 5400.
    return Apply(0, Group::System, Type::Increase_Offline_Time).ToInt32();
}
