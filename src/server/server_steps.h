#pragma once

#include "common/big_int.h"
#include "server/operation.h"

// The player's resident with that id, or a refusal.
ServerParameter::Character& ResidentOf(Call& call, std::string_view uid);

// What several operations take and give. The game does the same when the reply arrives, under the same names: see
// economy/server_steps.h.

// Refuses when there is too little.
void TakeCost(Call& call, int32_t itemID, const BigInt& amount);
void SpendPass(Call& call);                 // which stands in for an advertisement
void HonourPass(Call& call);                // gives what one was spent for, if it was one
int32_t CurrencyID(std::string_view type);  // the item of a currency, as prices name it: "stone"
void CreditAdvertisement(Call& call);       // that was watched, or that a pass stood in for
void GrantItems(Call& call, const std::vector<ServerParameter::Item>& items);
// The first special visitor among them, if any, is the player's from now on.
void WelcomeSpecial(WebResponse::UserAccount& account, const std::vector<ServerParameter::Item>& given, DateTime now);
void GrantPackage(Call& call, int32_t packageID);
std::vector<ServerParameter::Item> ContentsOf(int32_t packageID);
int32_t DrawPackage(std::string_view group);  // one that may come out of that box or nest, 0 for none
