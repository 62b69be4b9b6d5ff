#pragma once

#include <cstdint>

namespace WebResponse {
struct UserAccount;
}

// Somebody new looks new: their kind's own colour (0) if nobody of their kind wears it or one like it, or else one of
// the player's that is new among them, and of these the one that fewest on the island wear, the last of the table
// first. Special ones are for the player to give.
int32_t FreshColour(const WebResponse::UserAccount& account, int32_t kind);
