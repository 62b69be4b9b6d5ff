#pragma once

#include <cstdint>
#include <string>

#include "net/callback.h"
#include "net/web_task.h"

// Feeds the whale, and names it.
namespace WebRequestAPI {
WebTask Feeding(int32_t foodID, Callback<> callback);
WebTask UpdateNickName(const std::string& nickName, Callback<> callback);
}  // namespace WebRequestAPI
