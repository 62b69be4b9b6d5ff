#pragma once

#include "common/big_int.h"

namespace WebResponse {
struct UserAccount;
}

// How many live on the island, and what more of them cost. Game and server count by the same.

// How many fit there, with so many extensions bought and so much room in facilities.
int32_t PopulationRoom(int32_t unlockStack, int32_t inFacilities);
int32_t PopulationRoom(const WebResponse::UserAccount& account);
// What room for more costs, of the item PopulationUnlockItemID, once so many extensions have been bought.
BigInt PopulationUnlockCost(int32_t unlockStack);
