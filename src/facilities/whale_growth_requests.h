#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/web_task.h"

// Raises a skill or the whale itself by a level.
namespace WebRequestAPI {
WebTask SkillUpgrade(int32_t statusID, Callback<> callback);
WebTask LevelUp(Callback<> callback);
}  // namespace WebRequestAPI
