#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/given_items.h"
#include "net/web_task.h"

// What a special visitor has brought; by the callback all visitors' records are new ones.
namespace WebRequestAPI {
WebTask SpecialRewardGet(int32_t specialID, Callback<void(const Items& given)> callback);
}  // namespace WebRequestAPI
