/*
 * Sells a helper. A kind that the account lacks gets a record at level 1 with a count of 1, for
 * the initial price. For a kind it has, only the count rises, at the price and within the limit
 * that NpcPrices works out from the present level.
 */
#include "common/find_in.h"
#include "common/npc_prices.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/npc_operations.h"
#include "server/server_steps.h"

namespace {
// Sells the first helper of a kind, or one more.
WebResponse::Response CreateNpc(Call& call, const WebRequest::CreateNpc& request) {
    const DSNpc* kind = RowOf<DSNpc>(request.npcID);
    if (!kind) throw Refusal("There is no such helper.");
    auto& owned = call.account.userNpc;
    auto* npc = FindIn(owned, kind->Key(), &ServerParameter::Npc::npcID);
    if (!npc) {
        TakeCost(call, kind->InitRequiredItemID, kind->InitRequiredValue);
        owned.push_back({.npcID = kind->Key(), .level = 1, .count = 1});
        return {};
    }
    const NpcPrices prices(*kind, npc->level);
    // Checked before TakeCost, so a full house costs nothing.
    if (npc->count >= prices.m_maxCount) throw Refusal("There is no room for another helper of this kind.");
    TakeCost(call, prices.m_increaseCountRequiredItemID, prices.m_increaseCountRequiredValue);
    ++npc->count;
    return {};
}
const Operation operation(CreateNpc);
}  // namespace
