/*
 * Sends the whale's feeding and naming to the server, and brings the player's local data up to
 * date in the reply handler. Nothing local changes when a request is merely made. Each handler
 * ends up noting a change, so that whatever shows food or names can follow.
 */
#include "whale/whale_requests.h"

#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/whale_operations.h"
#include "core/changes.h"
#include "economy/achievements_manager.h"
#include "economy/buff_manager.h"
#include "economy/server_steps.h"
#include "engine/random.h"
#include "net/analytics_mananger.h"
#include "net/web_request_manager.h"
#include "player/buff_container.h"
#include "player/new_request.h"
#include "player/user_data.h"
#include "player/whale_emotion.h"
#include "player/whale_status_contanier.h"

namespace {
// The food is taken and the achievement counted even if the table has no row for it; only the
// skill and the buffs depend on that row.
void Feed(int32_t foodID) {
    TakeCost(foodID, 1);
    AchievementsManager::Instance().Event(AchievementsManager::Type::Feeding);
    if (const auto* food = TableDataManager::GetData<DSWhale_Food>(foodID)) {
        if (WhaleStatusData* skill = food->statusID ? UserData::UserWhaleStatus->Get(food->statusID) : nullptr)
            skill->OnUpgrade();
        if (food->BuffID != 0) {
            // A count of 3 adds the same buff three times, and the manager refreshes once, after
            // the last.
            for (int32_t i = 0; i < food->BuffIncreaseCount; ++i) UserData::UserBuff->Add(food->BuffID);
            BuffManager::Instance().Refresh();
        }
    }
    const float joy = Random::Between(GameSetting::Float("FeedingIncreaseEmotionPointMin"),
                                      GameSetting::Float("FeedingIncreaseEmotionPointMax"));
    // The cast drops the fraction: a draw of 4.9 gives 4 points.
    UserData::UserWhaleEmotion->IncreaseEmotionPoint(static_cast<int32_t>(joy));
}
}  // namespace

WebTask WebRequestAPI::Feeding(int32_t foodID, Callback<> callback) {
    auto request = NewRequest<WebRequest::Feeding>();
    request.foodID = foodID;
    // Captured by value, because the handler can outlive this call.
    return WebRequestManager::Instance().Request(request, [foodID, callback] {
        Feed(foodID);
        Changes::Note(Change::Food);
        callback();
    });
}

WebTask WebRequestAPI::UpdateNickName(const std::string& nickName, Callback<> callback) {
    auto request = NewRequest<WebRequest::UpdateNickName>();
    request.nickName = nickName;
    return WebRequestManager::Instance().Request(request, [nickName, callback] {
        // An empty stored name marks the first naming, so this test has to come before the new
        // name is stored. The callback, too, still finds the old name.
        if (UserData::NickName.empty()) GrantPackage(GameSetting::Int("CreateFirstNickNameRewardPackageID"), false);
        callback();
        AnalyticsMananger::Instance().AdjustEvent("unlockwhalecontents");
        UserData::NickName = nickName;
        Changes::Note(Change::Names);
    });
}
