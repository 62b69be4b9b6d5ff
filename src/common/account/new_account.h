#pragma once

#include <string>

#include "common/date_time.h"
#include "common/wire/user_account.h"

// What the first resident wears, from the tutorial on.
constexpr int32_t FirstHat = 2012016;

// What a new player begins with: the whale, its blowhole, a first resident with a friend, and the tutorial ahead. Each
// account has a uid of its own: the game keeps files under it, which the next account of the same player must not find.
WebResponse::UserAccount NewAccount(std::string uid, DateTime now);

// For those who skip the tutorial and all guides: a fishing hole, a restaurant, and eight residents. Also the player of
// samples, tests and measurements.
WebResponse::UserAccount NewAccountAfterTutorial(std::string uid, DateTime now);
