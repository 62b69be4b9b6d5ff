#pragma once

#include <cstdint>
#include <string>

#include "net/callback.h"
#include "net/web_task.h"

// A child is born at the hatchery, for the price of another inhabitant.
namespace WebRequestAPI {
WebTask CreateChild(int32_t characterID, const std::string& nickName, Callback<> callback);
}  // namespace WebRequestAPI
