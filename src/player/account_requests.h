/*
 * Declares the requests for signing in and for the account itself. Authenticate first, then fetch
 * or create the account, which also opens the next scene.
 */
#pragma once

#include <cstdint>
#include <string>

#include "net/callback.h"
#include "net/web_task.h"

// Signing in.
namespace WebRequestAPI {
// The callback is not called for a blocked player, who gets a popup instead.
WebTask Authentication(const std::string& platformType, const std::string& token,
                       Callback<void(bool newUserAccount)> callback);
WebTask AuthenticationKit(const std::string& appid, const std::string& certificationKey,
                          const std::string& authorization, const std::string& did, int64_t playerID,
                          Callback<void(bool newUserAccount)> callback);
WebTask CreateUserAccount();
WebTask GetUserAccount();
// Also deletes the player's local data and restarts the game.
WebTask DeleteUserAccount();
// Another way to sign in, and where the device gets its messages.
WebTask LinkWithProvider(const std::string& platformType, const std::string& platformId, const std::string& token,
                         Callback<> callback);
WebTask RefreshFCM(const std::string& token, Callback<> callback);
}  // namespace WebRequestAPI
