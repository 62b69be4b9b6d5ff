/*
 * Runs FillQuests on the account and answers with the quest list that it leaves there.
 */
#include "common/account/quests.h"
#include "common/wire/quest_operations.h"
#include "server/operation.h"

namespace {
WebResponse::RefreshQuest RefreshQuest(Call& call, const WebRequest::RefreshQuest&) {
    FillQuests(call.account);
    return {{}, call.account.userQuest};
}
const Operation operation(RefreshQuest);
}  // namespace
