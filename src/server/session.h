#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "common/wire/server_parameter.h"

// One sign-in of a player, until the next one. A player has one session at a time.
struct Session {
    static constexpr size_t MostKeys = 32;

    std::string player;
    std::string token;              // a digest of the token that names it
    std::vector<std::string> keys;  // the ids of keys that were handed out and not used, the newest last
    std::string lastKeyDate;        // when the key was handed out that was used last
    double keyUsed = 0;             // when that was, by the device's clock; at first when the player signed in
    // What requests have changed in the items that the game counts itself, from the last one with a key on. A snapshot
    // without a key was taken before their replies came.
    std::vector<ServerParameter::Item> unseen;
    FIELDS(player, token, keys, lastKeyDate, keyUsed, unseen)
};
