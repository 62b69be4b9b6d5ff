/*
 * Defines the signed requests about the whale, each answered by a bare Response. Four are PUTs
 * that carry synced state and their own fields in the body.
 */
#pragma once

#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"

// The whale: how it grows, eats and is called.
namespace WebRequest {
struct SkillUpgrade : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Whale/SkillUpgrade");
    int32_t statusID = 0;
    FIELDS_AFTER(SyncData, statusID)
};

struct LevelUp : Request {
    // The odd one out: a GET with no synced state, which says nothing but whose whale it is,
    // through {0}.
    static constexpr auto Endpoint = Get("api/v1/Whale/LevelUp/{0}");
};

struct FoodCraft : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Whale/FoodCraft");
    int32_t recipeID = 0, craftCount = 0;
    FIELDS_AFTER(SyncData, recipeID, craftCount)
};

struct Feeding : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Whale/Feeding");
    int32_t foodID = 0;
    FIELDS_AFTER(SyncData, foodID)
};

struct UpdateNickName : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Whale/UpdateNickName");
    std::string nickName;
    FIELDS_AFTER(SyncData, nickName)
};
}  // namespace WebRequest
