#pragma once

#include <string>

#include "common/date_time.h"

namespace WebResponse {
struct UserAccount;
}

// What a new player begins with: the whale, its blowhole and a first companion, and the tutorial ahead. Each account
// has a uid of its own: the game keeps files under it, which the next account of the same player must not find.
WebResponse::UserAccount NewAccount(std::string uid, DateTime now);

// As it is after the tutorial: a fishing hole, a restaurant, and eight residents, the first of whom has the companion for
// a friend. Also the player of samples, tests and measurements.
WebResponse::UserAccount NewAccountAfterTutorial(std::string uid, DateTime now);

// Until there are guides, whoever has finished the tutorial has been through all of them: they open parts of the game.
void CompleteGuides(WebResponse::UserAccount& account);
