#pragma once

#include <cstdint>
#include <functional>

struct DSFacilities;

// Whether a facility may reach a level, 1 being its opening: that can take other facilities, or residents.
// levelOf answers the level of a facility, 0 for one that isn't there; residents how many live there of a kind, or of
// all for 0.
bool AreFacilityConditionsMet(const DSFacilities& facility, int32_t level,
                              const std::function<int32_t(int32_t facilityID)>& levelOf,
                              const std::function<int32_t(int32_t characterID)>& residents);
