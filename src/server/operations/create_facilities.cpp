/*
 * Builds a facility that the account doesn't have yet. The handler finds the table row, checks
 * level and conditions, takes the price, gives the opening gift and adds the facility last. A
 * refusal is thrown before that step, so a facility is added only once its checks and its payment
 * have gone through.
 */
#include <algorithm>

#include "common/account/facilities.h"
#include "common/account/inventory.h"
#include "common/facility_conditions.h"
#include "common/find_in.h"
#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/facility_operations.h"
#include "server/operation.h"

namespace {
// The game has paid the price and taken the gift for opening already, as far as it keeps count of them itself.
WebResponse::Response CreateFacilities(Call& call, const WebRequest::CreateFacilities& request) {
    const DSFacilities* facility = RowOf<DSFacilities>(request.facilitiesID);
    if (!facility) throw Refusal("There is no such facility.");
    // A facility without a record counts as level 0, so the conditions can ask for any id.
    const auto levelOf = [&call](int32_t id) {
        const auto* owned = FindIn(call.account.userFacilities, id, &ServerParameter::Facilities::facilitiesID);
        return owned ? owned->facilitiesLevel : 0;
    };
    if (levelOf(facility->Key()) > 0) throw Refusal("This facility is already built.");
    // A characterID of 0 counts residents of whatever character.
    const auto residents = [&](int32_t characterID) {
        return static_cast<int32_t>(std::ranges::count_if(call.account.userCharacter, [&](const auto& resident) {
            return characterID == 0 || resident.characterID == characterID;
        }));
    };
    if (call.account.level < facility->UnlockLevel) throw Refusal("The whale is too small for this facility.");
    if (!AreFacilityConditionsMet(*facility, 1, levelOf, residents)) throw Refusal("This facility can't be built yet.");

    const int32_t price = facility->InitRequiredItemID;
    const BigInt cost = BigInt::FromText(facility->InitRequiredValue);
    // Take changes the account only for what the server counts; a price the game counts itself
    // skips it.
    if (price != 0 && !Inventory::IsCountedByGame(price) && !Inventory::Take(call.account, price, cost))
        throw Refusal("There is too little to pay for this facility.");
    // Exchange turns a gift into what is really handed out; the parts that the game counts are
    // skipped, or they would count twice.
    if (price != 0 || cost != 0)  // what is free brings no gift
        for (const DSPackage_Setting& gift : RowsOf<DSPackage_Setting>(facility->InitRewardPackageID))
            for (const auto& [id, count] : Inventory::Exchange(call.account, gift.ItemID, BigInt::FromText(gift.Count)))
                if (!Inventory::IsCountedByGame(id)) Inventory::Give(call.account, id, count);

    AddFacility(call.account, *facility);
    return {};
}
const Operation operation(CreateFacilities);
}  // namespace
