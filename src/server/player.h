#pragma once

#include <string>

#include "common/wire/web_response.h"
#include "engine/reflect.h"

// Somebody who has signed in at least once, and all that the server knows of them.
struct Player {
    std::string id;
    WebResponse::UserAccount account;  // without a uid until the game has asked for one
    FIELDS(id, account)

    bool HasAccount() const { return !account.uid.empty(); }
};
