#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/web_task.h"

// The quests of the day.
namespace WebRequestAPI {
WebTask RefreshQuest();
// prepare runs before the reward is given, finished after everything else.
WebTask CompleteQuest(int32_t questID, Callback<> prepare, Callback<> finished);
}  // namespace WebRequestAPI
