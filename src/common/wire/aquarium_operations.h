/*
 * Describes two aquarium requests: expanding, which is built on SyncData and names an aquarium,
 * and fetching a reward, which is a plain Request with the reward's id.
 */
#pragma once

#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"

// The bowls of the aquarium.
namespace WebRequest {
struct AquariumExpansion : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Aquarium/Expansion");
    int32_t aquariumID = 0;
    FIELDS_AFTER(SyncData, aquariumID)
};

struct GetAquariumReward : Request {
    static constexpr auto Endpoint = Put("api/v1/Aquarium/GetAquariumReward");
    int32_t rewardID = 0;
    FIELDS_AFTER(Request, rewardID)
};
}  // namespace WebRequest
