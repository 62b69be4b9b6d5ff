#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/callback.h"
#include "net/web_task.h"

// Residents.
namespace WebRequestAPI {
// Points that a resident has gained; by the callback the server has added them.
WebTask UpadateAffection(const std::string& characterID, int32_t doing, Callback<> callback);
// All that a resident wears, and their friend. The callback runs after the screens have been redrawn.
WebTask UpdateCharacterDeco(const std::string& characterID, int32_t skinID, const std::vector<int32_t>& inventory,
                            int32_t friendID, Callback<> callback);
// A resident's or a child's.
WebTask UpdateCharacterNickName(const std::string& characterID, const std::string& nickName, Callback<> callback);
// Opens a place for things to wear, a bit of CharacterData::PartsField.
WebTask UnlockParts(const std::string& characterID, int32_t partsID);
// A present of the album. By the callback the player has it.
WebTask GetAffectionReward(int32_t rewardID, Callback<> callback);
}  // namespace WebRequestAPI
