/*
 * Sends the season pass requests and, once the server has answered, brings the local season,
 * inventory and quests into line with it. Nothing is changed before the reply, so each callback
 * works on state that is already up to date. The new deal takes over a whole season from the
 * reply, while the other two repeat locally what their request asked for. All three note a season
 * change.
 */
#include "events/season_pass_requests.h"

#include <algorithm>

#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/wire/event_operations.h"
#include "core/changes.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/game_event.h"
#include "player/new_request.h"
#include "player/season_pass_container.h"

namespace {
// A level has one entry for both of its presents, made at the first claim with both flags false.
// Taking the free present of level 3 and later the paid one therefore ends as a single entry {3,
// true, true}. Without a running season nothing is noted.
void MarkTaken(int32_t level, bool pay) {
    if (!GameEvent::UserEventSeasonPass) return;
    auto& progress = GameEvent::UserEventSeasonPass->m_progress;
    auto taken = std::ranges::find(progress, level, &GameEvent::EventSeasonPassLevelData::m_level);
    // The iterator is replaced by what insert returns, since the old one need not survive the
    // insertion.
    if (taken == progress.end()) taken = progress.insert(taken, {level, false, false});
    (pay ? taken->m_pay : taken->m_free) = true;
}
}  // namespace

WebTask WebRequestAPI::RefreshSeasonPassQuest(Callback<> callback) {
    return WebRequestManager::Instance().Request(
        NewRequest<WebRequest::RefreshSeasonPassQuest>(), [callback](const WebResponse::RefreshSeasonPassQuest& reply) {
            // Asked before the reply is loaded, so the answer rests on the season as it stood
            // before this deal.
            if (!GameEvent::IsNewDealFree())
                TakeCost(GameSetting::EventInt("SeasonPassDailyRefreshItemID"),
                         GameSetting::EventInt("SeasonPassDailyRefreshItemValue"));
            GameEvent::Load(reply.userEventSeasonPass, true);
            QuestManager::Instance().Refresh();  // some of the new quests may be done already
            Changes::Note(Change::Season);
            callback();
        });
}

WebTask WebRequestAPI::CompleteSeasonPassQuest(int32_t completeID, Callback<> prepare, Callback<> finished) {
    auto request = NewRequest<WebRequest::CompleteSeasonPassQuest>();
    request.completeID = completeID;
    // The counts are kept on the client, so the progress of the current quests travels along with
    // the claim.
    if (GameEvent::UserEventSeasonPass)
        for (const SeasonPassQuestData& quest : GameEvent::UserEventSeasonPass->m_doing->GetAll())
            request.doing.push_back({quest.Key, quest.m_completed, quest.m_count});
    return WebRequestManager::Instance().Request(request, [=](const WebResponse::Response&) {
        // The quests may have been dealt anew meanwhile.
        if (const auto* quest = TableDataManager::GetData<DSSeasonpass_Questlist>(completeID))
            ItemLogic::Increase(quest->RewardItemID, quest->RewardItemCount, false);
        if (GameEvent::UserEventSeasonPass)
            if (SeasonPassQuestData* quest = GameEvent::UserEventSeasonPass->m_doing->Get(completeID))
                quest->m_completed = true;
        prepare();
        Changes::Note(Change::Season);
        finished();
    });
}

WebTask WebRequestAPI::SeasonPassRewardGet(int32_t level, bool pay,
                                           Callback<void(const std::vector<int32_t>&)> callback) {
    auto request = NewRequest<WebRequest::SeasonPassRewardGet>();
    request.level = level;
    request.pay = pay;
    return WebRequestManager::Instance().Request(request, [=](const WebResponse::Response&) {
        MarkTaken(level, pay);
        // A level without a row in the table ends up with package 0.
        const auto* step = TableDataManager::GetData<DSSeasonpass_Setting>(level);
        const int32_t packageID = !step ? 0 : pay ? step->Pay : step->Free;
        GrantPackage(packageID, true);
        // One id for each row of the package, without its count, so an item listed in two rows
        // appears twice.
        std::vector<int32_t> items;
        for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(packageID)) items.push_back(content.ItemID);
        callback(items);
        Changes::Note(Change::Season);
    });
}
