#pragma once

#include <cstdint>

struct DSFacilities;
namespace ServerParameter {
struct Facilities;
}
namespace WebResponse {
struct UserAccount;
}

// Opens a facility on the whale, with its worker if it has one. They are kept in the order in which they were built.
void AddFacility(WebResponse::UserAccount& account, const DSFacilities& facility);

// The tables set no end to the levels of a facility. Each costs a fifth more than the one before and brings less than
// that, so no player comes anywhere near this one.
constexpr int32_t HighestFacilityLevel = 10'000;

// Brings back levels that no player can have, whoever claims them. The grade and the worker end with the tables.
void KeepWithinLevels(ServerParameter::Facilities& facility);
