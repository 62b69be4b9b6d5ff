#pragma once

#include <cstdint>

#include "common/big_int.h"
#include "net/callback.h"
#include "net/given_items.h"
#include "net/web_task.h"

// Presents on the beach. Gold and hearts are what the player makes of them in a second. The callback gets what the
// player had of what was drawn, that itself, and what is in every present of the kind.
namespace WebRequestAPI {
using OnPlayGift = Callback<void(const Items& previous, const Items& drawn, const Items& guaranteed)>;
WebTask PlayGiftRewardGet(int32_t playGiftID, const BigInt& regenPerGold, const BigInt& regenPerHeart,
                          OnPlayGift callback);
}  // namespace WebRequestAPI
