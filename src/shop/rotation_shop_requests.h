#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/given_items.h"
#include "net/web_task.h"

struct DSRotation_Shop_Setting;

// The rotating shop: the offer in one of its places; the offers of the day, and others for a price.
namespace WebRequestAPI {
WebTask Purchase(const DSRotation_Shop_Setting& setting, int32_t index, OnPurchased callback);
WebTask RotationShopGet(Callback<> callback);
WebTask RotationShopRefresh(Callback<> callback);
}  // namespace WebRequestAPI
