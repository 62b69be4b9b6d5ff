#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "common/date_time.h"
#include "engine/reflect.h"

// One sign-in of a player, until the next one. A player has one session at a time.
struct Session {
    static constexpr size_t MostKeys = 32;

    std::string player;
    std::string token;              // a digest of the token that names it
    std::vector<std::string> keys;  // the ids of keys that were handed out and not used, the newest last
    std::string lastKeyDate;        // when the key was handed out that was used last
    DateTime lastSeen;              // when the player has asked for something last
    FIELDS(player, token, keys, lastKeyDate, lastSeen)
};
