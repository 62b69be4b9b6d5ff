/*
 * Declares the requests for syncing, building facilities, unlocking population and buying at sale
 * prices; each returns a WebTask.
 */
#pragma once

#include <cstdint>

#include "net/callback.h"
#include "net/web_task.h"

// The island.
namespace WebRequestAPI {
WebTask SyncUserData(Callback<> callback);
WebTask CreateFacilities(int32_t facilitiesID, Callback<> callback = {});
WebTask CreateFacilitiesTutorial(int32_t facilitiesID);
WebTask PopulationUnlock();
WebTask SalepriceItemBuy(int32_t itemID);
}  // namespace WebRequestAPI
