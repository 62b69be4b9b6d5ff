#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "common/date_time.h"

struct DSProducts;

// How a product is paid. The server gets the name in lower case.
enum class PurchasePaymentType : int32_t { IAP, Stone, AdvertisementPass, Advertisement, Substitute, Bought };

// Whether a product may be bought now, by somebody who has bought it last at that moment, if ever, and has had so many
// daily gifts today.
bool IsForSale(const DSProducts& product, std::optional<DateTime> lastPurchase, int32_t dailyGifts, DateTime now);

// The kind of live event that alone sells this product, such as "surpriseshop"; empty for what anything else sells.
std::string_view EventThatSells(int32_t productID);

// One of such an item is enough for good: nobody is sold a second one.
bool IsOwnedOnce(int32_t itemID);
