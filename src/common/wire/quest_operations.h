/*
 * Defines refreshing and completing, once for quests and once for achievements. Both operations of
 * a pair name the same reply, so a completion is answered in the same form as a refresh. Only the
 * completions carry synced state.
 */
#pragma once

#include "common/wire/server_parameter.h"
#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// Quests and achievements.
namespace WebResponse {
struct RefreshQuest : Response {
    std::vector<ServerParameter::Quest> userQuest;
    FIELDS_AFTER(Response, userQuest)
};

struct RefreshAchievements : Response {
    std::vector<ServerParameter::Achievements> userAchievements;
    FIELDS_AFTER(Response, userAchievements)
};
}  // namespace WebResponse

namespace WebRequest {
struct RefreshQuest : Request {
    // The user id is the path's only value: for user 42, Address makes api/v1/Quest/Refresh/42.
    // The request has no fields beyond those of Request.
    static constexpr auto Endpoint = Get<WebResponse::RefreshQuest>("api/v1/Quest/Refresh/{0}");
};

struct CompleteQuest : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::RefreshQuest>("api/v1/Quest/Complete");
    int32_t questID = 0;
    FIELDS_AFTER(SyncData, questID)
};

struct RefreshAchievements : Request {
    static constexpr auto Endpoint = Get<WebResponse::RefreshAchievements>("api/v1/Achievements/Refresh/{0}");
};

struct CompleteAchievements : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::RefreshAchievements>("api/v1/Achievements/Complete");
    int32_t achievementsID = 0;
    FIELDS_AFTER(SyncData, achievementsID)
};
}  // namespace WebRequest
