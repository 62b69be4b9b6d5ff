#pragma once

#include <cstdint>
#include <string>

#include "net/callback.h"
#include "net/web_task.h"

// Helpers.
namespace WebRequestAPI {
// The callback gets the key under which the new one is registered.
WebTask CreateNPC(int32_t npcID, Callback<void(const std::string& key)> callback);
WebTask NPCLevelUp(int32_t npcID, Callback<> callback);
}  // namespace WebRequestAPI
