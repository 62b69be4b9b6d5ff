/*
 * Sends the two growth requests and, when the answer comes, repeats their effect on the local
 * player data. Costs are taken first, then the level rises, and the caller's callback runs last,
 * so that it sees the new state. If the local tables know no such step, OutOfLine is thrown before
 * anything is taken.
 */
#include "facilities/whale_growth_requests.h"

#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/whale_operations.h"
#include "core/island.h"
#include "economy/achievements_manager.h"
#include "economy/quest_manager.h"
#include "economy/quest_requests.h"
#include "economy/server_steps.h"
#include "net/analytics_mananger.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"
#include "player/user_data.h"
#include "player/whale_deco.h"
#include "player/whale_status_contanier.h"

namespace {
void GrowWhale() {
    // The price of a step stands in the row of the level being left: from 4 to 5, row 4 is
    // charged, and row 5 only has to exist and tell the model.
    const auto* before = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    const auto* after = TableDataManager::GetData<DSWhale_Level>(UserData::Level + 1);
    if (!before || !after) throw OutOfLine("the whale can't grow beyond level " + std::to_string(UserData::Level));
    TakeCost(before->NextLevelRequiredItemID, before->NextLevelRequiredBaseValue);
    // Raised before the events below, which report the new level.
    const int32_t level = ++UserData::Level;
    for (const char* opensQuest : {"FirstSlotIncreaseLevel", "SecondSlotIncreaseLevel"})
        if (level == GameSetting::Int(opensQuest)) WebRequestAPI::RefreshQuest();
    AchievementsManager::Instance().Event(AchievementsManager::Type::WhaleLevel, level);
    QuestManager::Instance().Event(QuestManager::QuestType::WhaleLevel, level);
    if (Island* island = Island::Instance()) island->OnLandMarkExpansion();
    // Marked only when the two levels differ in their model.
    if (after->Model != before->Model) UserData::UserWhaleDeco->m_visualChanged = true;
    AnalyticsMananger::Instance().Event(AnalyticsMananger::EventType::whale_level_up, level);
}
}  // namespace

WebTask WebRequestAPI::SkillUpgrade(int32_t statusID, Callback<> callback) {
    auto request = NewRequest<WebRequest::SkillUpgrade>();
    request.statusID = statusID;
    return WebRequestManager::Instance().Request(request, [statusID, callback] {
        // Looked up when the answer arrives, not when the request is sent. The price is read and
        // taken before OnUpgrade changes the skill.
        WhaleStatusData* skill = UserData::UserWhaleStatus->Get(statusID);
        const DSWhale_Status_Setting* price = skill ? skill->GetCost() : nullptr;
        if (!price) throw OutOfLine(std::to_string(statusID) + " is no skill that can grow");
        TakeCost(price->UpgradeCostItemID, price->UpgradeCostItemValue);
        skill->OnUpgrade();
        callback();
    });
}

WebTask WebRequestAPI::LevelUp(Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::LevelUp>(), [callback] {
        GrowWhale();
        callback();
    });
}
