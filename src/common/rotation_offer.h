#pragma once

#include <functional>
#include <vector>

#include "common/big_int.h"
#include "common/tables/item_rows.h"
#include "common/wire/server_parameter.h"

// What stands in a place of the corner shop's counter. Null when nothing does.
const DSRotation_Shop_Setting* RotationOffer(const std::vector<ServerParameter::RotationShopProduct>& display,
                                             int32_t place);
// Whether the player has all that it brings, and couldn't use it twice.
bool IsOwnedForGood(const DSRotation_Shop_Setting& offer, const std::function<BigInt(int32_t itemID)>& stock);
