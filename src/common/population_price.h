#pragma once

#include "common/big_int.h"

// What room for more inhabitants costs, of the item PopulationUnlockItemID, once so many extensions have been bought.
// Game and server count by the same.
BigInt PopulationUnlockCost(int32_t unlockStack);
