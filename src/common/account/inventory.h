#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "common/big_int.h"

namespace WebResponse {
struct UserAccount;
}

// What a player owns of each item.
namespace Inventory {
// Such an item is earned and spent by the game itself, and the next snapshot brings its count.
bool IsCountedByGame(int32_t itemID);

// The counts of all such items.
std::map<int32_t, BigInt> CountedByGame(const WebResponse::UserAccount& account);

BigInt Count(const WebResponse::UserAccount& account, int32_t itemID);
void Set(WebResponse::UserAccount& account, int32_t itemID, const BigInt& count);
// What comes of a gift: growth items that their helper can't use any more are exchanged.
std::vector<std::pair<int32_t, BigInt>> Exchange(const WebResponse::UserAccount& account, int32_t itemID,
                                                 const BigInt& count);
void Give(WebResponse::UserAccount& account, int32_t itemID, const BigInt& count);
void GivePackage(WebResponse::UserAccount& account, int32_t packageID);
// False, and nothing is taken, when there is too little.
bool Take(WebResponse::UserAccount& account, int32_t itemID, const BigInt& count);
}  // namespace Inventory
