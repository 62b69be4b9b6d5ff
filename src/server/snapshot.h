#pragma once

namespace WebRequest {
struct SyncData;
}
namespace WebResponse {
struct UserAccount;
}

// Takes over what the game keeps count of by itself, besides items (Player::TakeCounts): the levels of what is owned,
// progress and idle time. What only the server may give is left as it is, whatever the game says.
void StoreSnapshot(WebResponse::UserAccount& account, const WebRequest::SyncData& snapshot);
