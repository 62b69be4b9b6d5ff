#pragma once

#include <cstdint>
#include <vector>

#include "net/callback.h"
#include "net/web_task.h"

// The season.
namespace WebRequestAPI {
// Other quests for today.
WebTask RefreshSeasonPassQuest(Callback<> callback);
// prepare comes once the reward is there, and before any screen shows it.
WebTask CompleteSeasonPassQuest(int32_t completeID, Callback<> prepare, Callback<> finished);
// The free or the paid present of a level. The callback gets the ids of what was in it.
WebTask SeasonPassRewardGet(int32_t level, bool pay, Callback<void(const std::vector<int32_t>&)> callback);
}  // namespace WebRequestAPI
