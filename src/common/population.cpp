/*
 * Reckons room and its price from the game settings. The account's overload only adds up the room
 * in its facilities, then leaves the sum to the other.
 */
#include "common/population.h"

#include <algorithm>

#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"

int32_t PopulationRoom(int32_t unlockStack, int32_t inFacilities) {
    return GameSetting::Int("DefaultPopulationCount") + GameSetting::Int("PopulationUnlockCount") * unlockStack +
           inFacilities;
}

int32_t PopulationRoom(const WebResponse::UserAccount& account) {
    int32_t inFacilities = 0;
    // A facility whose ID has no row adds no room.
    for (const ServerParameter::Facilities& built : account.userFacilities)
        if (const auto* row = RowOf<DSFacilities>(built.facilitiesID)) inFacilities += row->IncresePopulation;
    return PopulationRoom(account.populationUnlockStack, inFacilities);
}

BigInt PopulationUnlockCost(int32_t unlockStack) {
    const BigInt base = GameSetting::Amount("DefaultPopulationUnlockCost");
    // It grows by whole times: 150 % more often is as much each time.
    const auto factor = static_cast<int32_t>(GameSetting::Float("PopulationUnlockRatio") / 100);
    // A ratio of 250 gives the factor 2, so after three extensions the price is 8 times the base.
    // A negative stack counts as 0, as the cast would make a huge exponent of it.
    return BigInt::Power(factor, static_cast<uint32_t>(std::max(unlockStack, 0))) * base;
}
