#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "common/date_time.h"
#include "engine/reflect.h"

// Tells a request from all others of its player, which replies the game had applied when it left, and what its clock
// showed then. Numbers rise from request to request, and from one sign-in to the next.
struct RequestMark {
    int64_t number = 0;
    std::vector<int64_t> awaited;  // earlier requests, whose replies haven't been applied
    DateTime time = {};
    FIELDS(number, awaited, time)

    bool HasSeen(int64_t other) const { return other < number && std::ranges::find(awaited, other) == awaited.end(); }
};

// A request has changed how much the player has of an item that the game counts itself.
struct CountChange {
    int64_t mark = 0;
    int32_t itemID = 0;
    std::string count;
    FIELDS(mark, itemID, count)
};

// What the game needs from a sign-in to the next. It comes with the reply, and never travels with a request.
struct SignInInfo {
    std::string secret;                // proves requests
    int64_t firstMark = 0;             // all requests of this sign-in have higher ones
    int64_t lastSnapshot = 0;          // the request with the last counts of the game that the server knows
    std::vector<CountChange> changes;  // that those counts don't hold
    std::vector<int64_t> pledged;      // requests whose price comes back if the game has never heard their replies
    std::optional<int32_t> dayOffset;  // when a day begins: see common/game_day.h
    FIELDS(secret, firstMark, lastSnapshot, changes, pledged, dayOffset)
};
