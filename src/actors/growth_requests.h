#pragma once

#include <cstdint>
#include <string>

#include "net/callback.h"
#include "net/web_task.h"

class CharacterData;

// A child grows up: the callback gets the new resident and the package that came with them. ignoreTime: a film or a
// pass has stood in for the rest of its time.
namespace WebRequestAPI {
WebTask GrowthUp(const std::string& childID, bool ignoreTime,
                 Callback<void(CharacterData& resident, int32_t rewardPackageID)> callback);
}  // namespace WebRequestAPI
