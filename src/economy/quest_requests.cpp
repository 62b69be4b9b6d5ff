/*
 * Fetches the quests and turns in finished ones. Both replies carry a new quest list, which
 * TakeOver puts in place of the local one and then brings up to date from what the player owns.
 */
#include "economy/quest_requests.h"

#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/quest_operations.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"
#include "player/quest_container.h"

namespace {
void TakeOver(const WebResponse::RefreshQuest& reply) {
    // The order matters: saving comes before Load replaces the list, and Refresh comes last
    // because it must report to the new quests.
    UserData::UserQuest->Save();  // what was done since the server was asked counts as well
    UserData::UserQuest->Load(reply.userQuest);
    QuestManager::Instance().Refresh();  // what a new one asks for may be there already
}
}  // namespace

WebTask WebRequestAPI::RefreshQuest() {
    return WebRequestManager::Instance().RequestAside(NewRequest<WebRequest::RefreshQuest>(), &TakeOver);
}

WebTask WebRequestAPI::CompleteQuest(int32_t questID, Callback<> prepare, Callback<> finished) {
    auto request = NewRequest<WebRequest::CompleteQuest>();
    request.questID = questID;
    return WebRequestManager::Instance().Request(
        request, [questID, prepare, finished](const WebResponse::RefreshQuest& reply) {
            prepare();
            // The reward is in the inventory before TakeOver, whose Refresh reads the player's
            // state. Without a table row there is no reward, but the new list is still taken.
            if (const auto* quest = TableDataManager::GetData<DSWhale_Questlist>(questID))
                ItemLogic::Increase(quest->RewardItemID, quest->RewardItemCount, true);
            TakeOver(reply);
            finished();
        });
}
