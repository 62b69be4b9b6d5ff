#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/given_items.h"
#include "net/web_task.h"

// The picnic's cards. Turns one, and answers what its pair has brought; deals the next board; and gives a flip for a
// film or a pass.
namespace WebRequestAPI {
WebTask FlipCard(int32_t index, OnPurchased callback);
WebTask RefreshFlipCardSetting(Callback<> callback);
WebTask WatchingAdvertisementFlipCardEvent(Callback<> callback);
WebTask AdvertisementPassFlipCardEvent(Callback<> callback);
}  // namespace WebRequestAPI
