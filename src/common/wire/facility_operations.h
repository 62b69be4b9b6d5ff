/*
 * Describes the requests that change the island, each built on SyncData, so the player's data goes
 * along with the id of what is built, unlocked or bought.
 */
#pragma once

#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"

// The island and what is built on it.
namespace WebRequest {
// Adds nothing to SyncData: here the sync itself is the whole request.
struct SyncUserData : SyncData {
    static constexpr auto Endpoint = Post("api/v1/SyncData");
};

struct CreateFacilities : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Facilities/CreateFacilities");
    int32_t facilitiesID = 0;
    FIELDS_AFTER(SyncData, facilitiesID)
};

struct PopulationUnlock : SyncData {
    static constexpr auto Endpoint = Post("api/v1/PopulationUnlock");
    int32_t facilitiesID = 0;
    FIELDS_AFTER(SyncData, facilitiesID)
};

struct SalepriceItemBuy : SyncData {
    static constexpr auto Endpoint = Post("api/v1/SalepriceItemBuy");
    int32_t itemID = 0;
    FIELDS_AFTER(SyncData, itemID)
};
}  // namespace WebRequest
