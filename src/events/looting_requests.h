#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/web_task.h"

// A treasure of that kind was found. By the callback the player has what it brings.
namespace WebRequestAPI {
WebTask LootingEventGet(int32_t id, Callback<void(int32_t itemID, int32_t amount)> callback);
}  // namespace WebRequestAPI
