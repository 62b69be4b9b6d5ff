#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/web_task.h"

// Achievements.
namespace WebRequestAPI {
WebTask RefreshAchievements();
// prepare runs before the reward of the level is given.
WebTask CompleteAchievements(int32_t achievementsID, Callback<> prepare);
}  // namespace WebRequestAPI
