#pragma once

#include <vector>

#include "common/wire/server_parameter.h"
#include "net/callback.h"

// How operations tell what they have brought.
namespace WebRequestAPI {
using Items = std::vector<ServerParameter::Item>;
// What the player had of each thing before, and what has come, in one order.
using OnPurchased = Callback<void(const Items& previous, const Items& given)>;
}  // namespace WebRequestAPI
