#pragma once

#include "common/wire/server_parameter.h"

// What game and server both know of clothes.

// What it costs to open a place of a resident for things to wear. Nothing for a place that is always open.
struct PartsPrice {
    int32_t itemID = 0, count = 0;
};
PartsPrice PriceOfParts(ServerParameter::Character::PartsField parts);
