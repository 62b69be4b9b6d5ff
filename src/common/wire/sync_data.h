#pragma once

#include "common/wire/server_parameter.h"
#include "common/wire/web_request.h"

namespace WebRequest {
// A request that changes the player's state carries what the game did by itself since the last one.
struct SyncData : Request {
    int32_t lastSyncAccumulatedTime = 0, completedGuideField = 0;
    std::vector<ServerParameter::Item> items;
    std::vector<ServerParameter::Facilities> facilities;
    std::vector<ServerParameter::Quest> quest;
    std::vector<ServerParameter::Achievements> achievements;
    int32_t cameraRewardCount = 0;
    FIELDS_AFTER(Request, lastSyncAccumulatedTime, completedGuideField, items, facilities, quest, achievements,
                 cameraRewardCount)
};
}  // namespace WebRequest
