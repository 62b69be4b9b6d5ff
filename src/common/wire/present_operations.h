/*
 * Defines three signed POST requests and the replies that their Endpoints name, which ReplyOf
 * reads back. Each request carries the game's synced state and then its own id. The paths have no
 * places in braces, so Address takes no values besides the user id, and the reward's id travels in
 * the body.
 */
#pragma once

#include "common/wire/server_parameter.h"
#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// What nests, huts and special visitors have for the player.
namespace WebResponse {
struct NestRewardGet : Response {
    std::vector<ServerParameter::Item> rewards;
    FIELDS_AFTER(Response, rewards)
};

struct PlayGiftRewardGet : Response {
    std::vector<ServerParameter::Item> rewards, guaranteedRewards;
    FIELDS_AFTER(Response, rewards, guaranteedRewards)
};

struct SpecialRewardGet : Response {
    // Amounts in both lists are decimal texts that may outgrow every integer, so don't add them up
    // as int32_t or int64_t.
    std::vector<ServerParameter::Item> userInventory, given;
    std::vector<ServerParameter::Special> userSpecial;
    FIELDS_AFTER(Response, userInventory, given, userSpecial)
};
}  // namespace WebResponse

namespace WebRequest {
struct NestRewardGet : SyncData {
    // The reply needs its namespace here: in WebRequest the bare name means the request itself.
    static constexpr auto Endpoint = Post<WebResponse::NestRewardGet>("api/v1/NestRewardGet");
    int32_t nestID = 0;
    FIELDS_AFTER(SyncData, nestID)
};

struct PlayGiftRewardGet : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::PlayGiftRewardGet>("api/v1/PlayGiftRewardGet");
    int32_t playGiftID = 0;
    std::string RegenPerGold, RegenPerHeart;
    FIELDS_AFTER(SyncData, playGiftID, RegenPerGold, RegenPerHeart)
};

struct SpecialRewardGet : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::SpecialRewardGet>("api/v1/Special/GetReward");
    int32_t SpecialID = 0;
    std::string RegenPerGold, RegenPerHeart;
    FIELDS_AFTER(SyncData, SpecialID, RegenPerGold, RegenPerHeart)
};
}  // namespace WebRequest
