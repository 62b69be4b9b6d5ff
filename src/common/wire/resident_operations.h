/*
 * Defines the requests about children and grown characters, with replies of their own for birth,
 * growing up and parts; the others get a bare Response. Most carry the game's synced state, but
 * the two about affection derive from Request directly and leave it out.
 */
#pragma once

#include "common/wire/server_parameter.h"
#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// Residents, from their birth on.
namespace WebResponse {
struct CreateChild : Response {
    ServerParameter::Child newOne;
    FIELDS_AFTER(Response, newOne)
};

struct GrowthUp : Response {
    ServerParameter::Character newOne;
    int32_t rewardPackageID = 0;
    FIELDS_AFTER(Response, newOne, rewardPackageID)
};

struct UnlockParts : Response {
    // A sum of the bits in ServerParameter::Character::PartsField: 5 is Head (1) and Face (4),
    // without Back (2).
    int32_t partsUnlockField = 0;
    FIELDS_AFTER(Response, partsUnlockField)
};
}  // namespace WebResponse

namespace WebRequest {
struct CreateChild : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::CreateChild>("api/v1/Character/CreateChild");
    // A number here, while the requests below carry a text under the same name; the two aren't
    // interchangeable on the wire.
    int32_t characterID = 0;
    std::string nickName;
    FIELDS_AFTER(SyncData, characterID, nickName)
};

struct GrowthUp : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::GrowthUp>("api/v1/Character/GrowthUp");
    std::string childID;
    bool ignoreTime = false;
    FIELDS_AFTER(SyncData, childID, ignoreTime)
};

struct UnlockParts : SyncData {
    static constexpr auto Endpoint = Put<WebResponse::UnlockParts>("api/v1/Character/UnlockParts");
    std::string characterID;
    int32_t partsID = 0;
    FIELDS_AFTER(SyncData, characterID, partsID)
};

struct UpdateCharacterNickName : SyncData {
    // With no reply type given, Put falls back to Response, so success shows only in result being
    // 0.
    static constexpr auto Endpoint = Put("api/v1/Character/UpdateCharacterNickName");
    std::string characterID, nickName;
    FIELDS_AFTER(SyncData, characterID, nickName)
};

struct UpdateCharacterDeco : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Character/UpdateCharacterDeco");
    std::string characterID;
    int32_t skinID = 0, friendID = 0;
    std::vector<int32_t> inventory;
    FIELDS_AFTER(SyncData, characterID, skinID, friendID, inventory)
};

// Built on Request, not SyncData: sending it hands over none of the items, quests or facilities
// gathered since the last sync.
struct UpdateCharacterAffection : Request {
    static constexpr auto Endpoint = Put("api/v1/Character/UpadateAffection");
    std::string characterID;
    int32_t doing = 0;
    FIELDS_AFTER(Request, characterID, doing)
};

struct GetAffectionReward : Request {
    static constexpr auto Endpoint = Put("api/v1/Character/GetAffectionReward");
    int32_t rewardID = 0;
    FIELDS_AFTER(Request, rewardID)
};
}  // namespace WebRequest
