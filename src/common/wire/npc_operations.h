/*
 * Describes two signed POST requests that carry the game's synced state plus an npcID in the body,
 * and get a bare Response.
 */
#pragma once

#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"

// Helpers.
namespace WebRequest {
struct CreateNpc : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Npc/Create");
    int32_t npcID = 0;
    FIELDS_AFTER(SyncData, npcID)
};

struct NpcLevelUp : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Npc/LevelUp");
    int32_t npcID = 0;
    FIELDS_AFTER(SyncData, npcID)
};
}  // namespace WebRequest
