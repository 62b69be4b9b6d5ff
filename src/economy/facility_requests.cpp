/*
 * Sends the island's requests and applies their effects to the player's data. Building a facility
 * works ahead of the server: it is paid and added here, noted in PaidAhead, and only then sent.
 * Unlocking population and buying at a sale price wait for the reply, whose handler takes the cost
 * and gives the result.
 */
#include "economy/facility_requests.h"

#include <fmt/format.h>

#include "common/population.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/facility_operations.h"
#include "core/changes.h"
#include "core/island.h"
#include "economy/facilities_logic.h"
#include "economy/item_logic.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"
#include "player/paid_ahead.h"
#include "player/user_population.h"

namespace {
// The facility is built and paid for here first: the snapshot holds it already.
template<class F> WebTask Create(int32_t facilitiesID, F apply) {
    // Counts must be taken before building, which both spends the cost and may add gifts;
    // afterwards the old amounts are gone.
    const auto before = PaidAhead::CountsNow();
    // A refused build ends here, with no request sent and nothing noted in PaidAhead.
    if (!FacilitiesLogic::OnCreateFacilities(facilitiesID))
        return WebTask::Refused(fmt::format("not enough facilities[{}]", facilitiesID));
    PaidAhead::ForFacility(facilitiesID, before);
    auto request = NewRequest<WebRequest::CreateFacilities>();
    request.facilitiesID = facilitiesID;
    return WebRequestManager::Instance().RequestAside(request, apply);
}
}  // namespace

WebTask WebRequestAPI::SyncUserData(Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::SyncUserData>(), callback);
}

WebTask WebRequestAPI::CreateFacilities(int32_t facilitiesID, Callback<> callback) {
    return Create(facilitiesID, [callback] {
        // There may be no island at the time of the reply; the callback runs either way.
        if (Island* island = Island::Instance()) island->RebuildFacilities();
        callback();
    });
}

WebTask WebRequestAPI::CreateFacilitiesTutorial(int32_t facilitiesID) {
    return Create(facilitiesID, [] {});
}

WebTask WebRequestAPI::PopulationUnlock() {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::PopulationUnlock>(), [] {
        // A reference, so the cost is that of the present stack: at 3, PopulationUnlockCost(3) is
        // paid and the stack becomes 4. TakeCost throws when too little is there, and the stack
        // then stays as it was.
        int32_t& unlocked = UserData::UserPopulation->m_unlockStack;
        TakeCost(GameSetting::Int("PopulationUnlockItemID"), PopulationUnlockCost(unlocked));
        ++unlocked;
        Changes::Note(Change::Population);
    });
}

WebTask WebRequestAPI::SalepriceItemBuy(int32_t itemID) {
    auto request = NewRequest<WebRequest::SalepriceItemBuy>();
    request.itemID = itemID;
    // The item is captured by value because the handler can outlive this call.
    return WebRequestManager::Instance().Request(request, [itemID] {
        if (const auto* price = TableDataManager::GetData<DSItem_Saleprice>(itemID)) ItemLogic::Buy(*price);
        Changes::Note(Change::Shop);
    });
}
