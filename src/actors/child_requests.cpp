#include "actors/child_requests.h"

#include <fmt/format.h>

#include "actors/character_logic.h"
#include "actors/character_manager.h"
#include "common/wire/resident_operations.h"
#include "economy/achievements_manager.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "net/analytics_mananger.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"
#include "player/paid_ahead.h"
#include "player/user_population.h"

// The child is paid for here first: the snapshot holds that already.
WebTask WebRequestAPI::CreateChild(int32_t characterID, const std::string& nickName, Callback<> callback) {
    const auto before = PaidAhead::CountsNow();
    const int32_t price = CharacterManager::Instance().CharacterUnlockItemID;
    if (!ItemLogic::Decrease(price, UserData::GetCharacterCreateCost()))
        return WebTask::Refused(fmt::format("not enough item[{}]", price));
    PaidAhead::ForChild(UserData::PopulationCount() + 1, before);
    auto request = NewRequest<WebRequest::CreateChild>();
    request.characterID = characterID;
    request.nickName = nickName;
    return WebRequestManager::Instance().RequestAside(request, [callback](const WebResponse::CreateChild& reply) {
        CharacterLogic::CreateChild(reply.newOne);
        const int32_t population = UserData::PopulationCount();
        QuestManager::Instance().Event(QuestManager::QuestType::CreateChild, population);
        AchievementsManager::Instance().Event(AchievementsManager::Type::CreateChild, population);
        callback();
        AnalyticsMananger::Instance().Event(AnalyticsMananger::EventType::worker_count, population);
    });
}
