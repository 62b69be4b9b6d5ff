#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/web_task.h"

// Makes a bowl larger.
namespace WebRequestAPI {
WebTask AquariumExpansion(int32_t aquariumID, Callback<> callback);
}  // namespace WebRequestAPI
