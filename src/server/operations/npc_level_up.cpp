/*
 * Raises the level in the record of a kind, which its helpers share, for the price that NpcPrices
 * gives at the present level. Both the player's record and the table row are needed.
 */
#include "common/find_in.h"
#include "common/npc_prices.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/npc_operations.h"
#include "server/server_steps.h"

namespace {
// Raises all helpers of a kind by a level.
WebResponse::Response NpcLevelUp(Call& call, const WebRequest::NpcLevelUp& request) {
    auto* npc = FindIn(call.account.userNpc, request.npcID, &ServerParameter::Npc::npcID);
    const DSNpc* kind = RowOf<DSNpc>(request.npcID);
    if (!npc || !kind) throw Refusal("The player has no such helper.");
    const NpcPrices prices(*kind, npc->level);
    // An item ID of 0 for the next level marks the last one.
    if (prices.m_nextLevelRequiredItemID == 0) throw Refusal("This helper is fully grown.");
    TakeCost(call, prices.m_nextLevelRequiredItemID, prices.m_nextLevelRequiredValue);
    ++npc->level;
    return {};
}
const Operation operation(NpcLevelUp);
}  // namespace
