/*
 * Raises a bowl of the player by one level for the price in the tables, and refuses when there is
 * no such bowl or no further level.
 */
#include "common/find_in.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/aquarium_operations.h"
#include "server/server_steps.h"

namespace {
// Makes a bowl larger. The row of its level holds the price.
WebResponse::Response AquariumExpansion(Call& call, const WebRequest::AquariumExpansion& request) {
    auto* bowl = FindIn(call.account.userAquarium, request.aquariumID, &ServerParameter::Aquarium::aquariumID);
    if (!bowl) throw Refusal("The player has no such bowl.");
    // The price stands in the row of the present level, not the one to be reached: going from 3 to
    // 4 costs what row 3 says. A missing row means the end.
    const DSAquarium_Setting* next = RowsOf<DSAquarium_Setting>(bowl->aquariumID).AtLevel(bowl->level);
    if (!next) throw Refusal("This bowl is as large as can be.");
    if (next->RequiredItemID != 0) TakeCost(call, next->RequiredItemID, next->RequiredItemValue);
    ++bowl->level;
    return {};
}
const Operation operation(AquariumExpansion);
}  // namespace
