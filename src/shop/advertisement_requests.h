#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/web_task.h"

// adid says where a film was offered; the callback gives what it brings.
namespace WebRequestAPI {
WebTask AdvertisementPass(int32_t adid, Callback<> callback);  // in place of watching
WebTask WatchingAdvertisement(int32_t adid, Callback<> callback);
}  // namespace WebRequestAPI
