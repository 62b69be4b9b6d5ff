/*
 * Raises the stack of population unlocks by one, for a price that depends on how many there are
 * already. The cost is therefore taken before the count goes up.
 */
#include "common/population.h"
#include "common/tables/game_setting.h"
#include "common/wire/facility_operations.h"
#include "server/server_steps.h"

namespace {
// Makes room for more inhabitants.
WebResponse::Response PopulationUnlock(Call& call, const WebRequest::PopulationUnlock&) {
    int32_t& unlocked = call.account.populationUnlockStack;
    TakeCost(call, GameSetting::Int("PopulationUnlockItemID"), PopulationUnlockCost(unlocked));
    ++unlocked;
    return {};
}
const Operation operation(PopulationUnlock);
}  // namespace
