#pragma once

#include <vector>

#include "net/addressed.h"
#include "player/sync_snapshot.h"

// Steps that several server operations share.

// A request with everything that the player did since the last one.
template<class T> T WithSnapshot(std::initializer_list<std::string> values = {}) {
    T request = Addressed<T>(values);
    FillSnapshot(request);
    return request;
}

// Gives what the server has granted. With a notification the player is told; marked ones are new in their lists.
void GrantItems(const std::vector<ServerParameter::Item>& items, bool notification, bool markNew);
