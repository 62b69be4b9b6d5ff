#pragma once

#include <string>

#include "common/date_time.h"
#include "data/signed_in.h"

namespace WebResponse {
struct UserAccount;
}

// The player as a whole: who they are, and what happens to all of their parts.
namespace UserData {
// Takes over what the server knows of the player and merges what only this device remembers. Everything that was held
// here before is replaced.
void Init(const WebResponse::UserAccount& account);
// Forgets the player, as before the first sign-in: every value that begins as OfPlayer. For tests, which share a
// process.
void Clear();
// Hands every part that remembers something by itself to the save file.
void Save();

extern std::string Tag;  // names the player's folder
extern std::string NickName;
extern int32_t Level;
extern DateTime RegDate;
extern DateTime LastSyncDate;
}  // namespace UserData
