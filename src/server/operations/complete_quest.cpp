/*
 * Pays out one finished quest and answers with the player's whole list of quests. The quest must
 * be in that list and in the tables, not yet completed, and counted up to its goal.
 */
#include "common/account/inventory.h"
#include "common/account/quests.h"
#include "common/find_in.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/quest_operations.h"
#include "server/operation.h"

namespace {
// Pays for a quest whose goal is reached, and hands out the next one.
WebResponse::RefreshQuest CompleteQuest(Call& call, const WebRequest::CompleteQuest& request) {
    auto& quests = call.account.userQuest;
    auto* quest = FindIn(quests, request.questID, &ServerParameter::Quest::questID);
    const DSWhale_Questlist* goal = RowOf<DSWhale_Questlist>(request.questID);
    if (!quest || !goal) throw Refusal("This quest hasn't begun.");
    if (quest->completed) throw Refusal("This quest is already done.");
    if (quest->count < goal->Value) throw Refusal("This quest isn't done yet.");
    // This mark is what keeps a repeated request from being paid again.
    quest->completed = true;
    Inventory::Give(call.account, goal->RewardItemID, goal->RewardItemCount);
    // Runs after the mark, so that it sees this quest as done. The pointer to the quest isn't used
    // from here on, since the list may have grown.
    FillQuests(call.account);
    return {{}, quests};
}
const Operation operation(CompleteQuest);
}  // namespace
