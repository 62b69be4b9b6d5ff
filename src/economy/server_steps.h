#pragma once

#include "common/big_int.h"
#include "common/wire/server_parameter.h"

// What several server operations do with a confirmed reply. The server's half of each has the same name, in
// server/server_steps.h. A step that finds less than the server did throws OutOfLine: nothing further is applied, and
// the game starts anew.

void TakeCost(int32_t itemID, const BigInt& amount);
void SpendPass();            // which stands in for an advertisement
void CreditAdvertisement();  // that was watched, or that a pass stood in for

// With a notification the player is shown what came, unless it is a currency. Marked ones are new in their lists.
void GrantItems(const std::vector<ServerParameter::Item>& items, bool notification, bool markNew = false);
// A package that holds nothing is an error.
void GrantPackage(int32_t packageID, bool notification);
// What the player has of each item, before it is granted: screens count up from there.
std::vector<ServerParameter::Item> CountsBefore(const std::vector<ServerParameter::Item>& items);
