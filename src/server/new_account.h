#pragma once

#include <string>

#include "common/date_time.h"

namespace WebResponse {
struct UserAccount;
}

// What a new player begins with: the whale, its blowhole and a first companion, and the tutorial ahead.
WebResponse::UserAccount NewAccount(const std::string& uid, DateTime now);

// As it is after the tutorial: a fishing hole, a restaurant, and eight residents.
WebResponse::UserAccount NewAccountAfterTutorial(const std::string& uid, DateTime now);
