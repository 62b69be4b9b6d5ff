#pragma once

#include <vector>

#include "common/tables/item_rows.h"
#include "common/wire/server_parameter.h"

// What stands in a place of the corner shop's counter. Null when nothing does.
const DSRotation_Shop_Setting* RotationOffer(const std::vector<ServerParameter::RotationShopProduct>& display,
                                             int32_t place);
