#pragma once

#include "data/signed_in.h"
#include "player/sync_snapshot.h"

// A request of the player who is signed in. values are those of its path; where its record has room for what the player
// did since the last one, it is in there.
template<class T, class... Values> T NewRequest(const Values&... values) {
    T request;
    WebRequest::Address(request, UserData::UserID, values...);
    if constexpr (std::derived_from<T, WebRequest::SyncData>) FillSnapshot(request);
    return request;
}
