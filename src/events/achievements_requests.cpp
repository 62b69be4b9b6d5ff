/*
 * Asks the server about achievements and puts its reply in place of the player's local state. Both
 * requests end in TakeOver, which loads the data before it refreshes the manager and notes the
 * change, so that those who react find the new state.
 */
#include "events/achievements_requests.h"

#include "common/wire/quest_operations.h"
#include "core/changes.h"
#include "economy/achievements_manager.h"
#include "economy/item_logic.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"

namespace {
void TakeOver(const WebResponse::RefreshAchievements& reply) {
    UserData::UserAchievements->Save();  // what was done since the server was asked counts as well
    UserData::UserAchievements->Load(reply.userAchievements);
    AchievementsManager::Instance().Refresh();
    Changes::Note(Change::Achievements);
}
}  // namespace

WebTask WebRequestAPI::RefreshAchievements() {
    return WebRequestManager::Instance().RequestAside(NewRequest<WebRequest::RefreshAchievements>(), &TakeOver);
}

WebTask WebRequestAPI::CompleteAchievements(int32_t achievementsID, Callback<> prepare) {
    auto request = NewRequest<WebRequest::CompleteAchievements>();
    request.achievementsID = achievementsID;
    return WebRequestManager::Instance().Request(
        request, [achievementsID, prepare](const WebResponse::RefreshAchievements& reply) {
            // Looked up before TakeOver loads the reply, so the reward is that of the level the
            // player's data names until then. An unknown achievement gives no reward, but prepare
            // and TakeOver still run.
            const AchievementsData* achievement = UserData::UserAchievements->Get(achievementsID);
            const DSWhale_Achievementslist* level = achievement ? achievement->GetSetting() : nullptr;
            prepare();
            if (level) ItemLogic::Increase(level->RewardItemID, level->RewardItemCount, true);
            TakeOver(reply);
        });
}
