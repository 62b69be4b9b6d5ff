#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "core/analytics_mananger.h"
#include "core/island.h"
#include "economy/achievements_manager.h"
#include "economy/buff_manager.h"
#include "economy/quest_manager.h"
#include "economy/server_steps.h"
#include "engine/random.h"
#include "net/web_request_api.h"
#include "player/buff_container.h"
#include "player/new_request.h"
#include "player/whale_deco.h"
#include "player/whale_emotion.h"
#include "player/whale_status_contanier.h"
#include "ui/ui_manager.h"

namespace {
void GrowWhale() {
    const auto* before = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    const auto* after = TableDataManager::GetData<DSWhale_Level>(UserData::Level + 1);
    if (!before || !after) throw OutOfLine("the whale can't grow beyond level " + std::to_string(UserData::Level));
    TakeCost(before->NextLevelRequiredItemID, before->NextLevelRequiredBaseValue);
    const int32_t level = ++UserData::Level;
    for (const char* opensQuest : {"FirstSlotIncreaseLevel", "SecondSlotIncreaseLevel"})
        if (level == GameSetting::Int(opensQuest)) WebRequestAPI::RefreshQuest();
    AchievementsManager::Instance().Event(AchievementsManager::Type::WhaleLevel, level);
    QuestManager::Instance().Event(QuestManager::QuestType::WhaleLevel, level);
    if (Island* island = Island::Instance()) island->OnLandMarkExpansion();
    if (after->Model != before->Model) UserData::UserWhaleDeco->m_visualChanged = true;
    AnalyticsMananger::Instance().Event(AnalyticsMananger::EventType::whale_level_up, level);
}

void Feed(int32_t foodID) {
    TakeCost(foodID, 1);
    AchievementsManager::Instance().Event(AchievementsManager::Type::Feeding);
    if (const auto* food = TableDataManager::GetData<DSWhale_Food>(foodID)) {
        if (WhaleStatusData* skill = food->statusID ? UserData::UserWhaleStatus->Get(food->statusID) : nullptr) {
            skill->OnUpgrade();
            UserData::RefreshCapability = true;
        }
        if (food->BuffID != 0) {
            for (int32_t i = 0; i < food->BuffIncreaseCount; ++i) UserData::UserBuff->Add(food->BuffID);
            BuffManager::Instance().Refresh();
        }
    }
    const float joy = Random::Between(GameSetting::Float("FeedingIncreaseEmotionPointMin"),
                                      GameSetting::Float("FeedingIncreaseEmotionPointMax"));
    UserData::UserWhaleEmotion->IncreaseEmotionPoint(static_cast<int32_t>(joy));
}
}  // namespace

WebTask WebRequestAPI::SkillUpgrade(int32_t statusID, Callback<> callback) {
    auto request = NewRequest<WebRequest::SkillUpgrade>();
    request.statusID = statusID;
    return WebRequestManager::Instance().Request(request, [statusID, callback] {
        WhaleStatusData* skill = UserData::UserWhaleStatus->Get(statusID);
        const DSWhale_Status_Setting* price = skill ? skill->GetCost() : nullptr;
        if (!price) throw OutOfLine(std::to_string(statusID) + " is no skill that can grow");
        TakeCost(price->UpgradeCostItemID, price->UpgradeCostItemValue);
        skill->OnUpgrade();
        UserData::RefreshCapability = true;
        UserData::AfterRefreshCapability(
            [] { UIManager::Instance().Refresh<class UIFacilitiesUpgradePopup, class UIFooter>(); });
        callback();
    });
}

WebTask WebRequestAPI::LevelUp(Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::LevelUp>(), [callback] {
        GrowWhale();
        callback();
    });
}

WebTask WebRequestAPI::Feeding(int32_t foodID, Callback<> callback) {
    auto request = NewRequest<WebRequest::Feeding>();
    request.foodID = foodID;
    return WebRequestManager::Instance().Request(request, [foodID, callback] {
        Feed(foodID);
        UIManager& screens = UIManager::Instance();
        screens.Refresh<class UIWhaleFeedingFood, class UIWhaleFeedingFoodPreviewPopup,
                        class UIWhaleFeedingFoodQuestPopup>();
        callback();
        screens.SetScreenUnlock();
    });
}

WebTask WebRequestAPI::UpdateNickName(const std::string& nickName, Callback<> callback) {
    auto request = NewRequest<WebRequest::UpdateNickName>();
    request.nickName = nickName;
    return WebRequestManager::Instance().Request(request, [nickName, callback] {
        if (UserData::NickName.empty()) GrantPackage(GameSetting::Int("CreateFirstNickNameRewardPackageID"), false);
        callback();
        AnalyticsMananger::Instance().AdjustEvent("unlockwhalecontents");
        UserData::NickName = nickName;
        UIManager::Instance().Refresh<class UILandscape>();
    });
}
