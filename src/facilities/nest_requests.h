#pragma once

#include <cstdint>

#include "net/given_items.h"
#include "net/web_task.h"

// What was in a nest today.
namespace WebRequestAPI {
WebTask NestRewardGet(int32_t nestID, OnPurchased callback);
}  // namespace WebRequestAPI
