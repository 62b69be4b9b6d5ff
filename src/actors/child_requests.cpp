/*
 * Orders a child from the server and keeps the local records in step meanwhile. The price is taken
 * and the child noted as on its way before the request goes out. The reply swaps that note for the
 * real child, then tells quests, achievements, the caller and the statistics, in that order. If
 * the price can't be paid, the task is refused before anything is noted or sent.
 */
#include "actors/child_requests.h"

#include <algorithm>

#include <fmt/format.h>

#include "actors/character_logic.h"
#include "actors/character_manager.h"
#include "common/wire/resident_operations.h"
#include "core/changes.h"
#include "economy/achievements_manager.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "net/analytics_mananger.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"
#include "player/paid_ahead.h"

// The child is paid for here first: the snapshot holds that already.
WebTask WebRequestAPI::CreateChild(int32_t characterID, const std::string& nickName, Callback<> callback,
                                   const BigInt& cost) {
    // Read before the price is taken, so that ForChild gets the counts from before the payment.
    const auto before = PaidAhead::CountsNow();
    const int32_t price = CharacterManager::Instance().CharacterUnlockItemID;
    if (!ItemLogic::Decrease(price, cost)) return WebTask::Refused(fmt::format("not enough item[{}]", price));
    // The 1 is this child, which joins the list only below.
    PaidAhead::ForChild(UserData::TakenBeds() + 1, before);
    const UserData::Population::ChildOnItsWay child{characterID, nickName};
    UserData::UserPopulation->m_onTheirWay.push_back(child);
    Changes::Note(Change::Population);
    auto request = NewRequest<WebRequest::CreateChild>();
    request.characterID = characterID;
    request.nickName = nickName;
    return WebRequestManager::Instance().RequestAside(
        request, [child, callback](const WebResponse::CreateChild& reply) {
            auto& onTheirWay = UserData::UserPopulation->m_onTheirWay;
            // Only one equal entry goes, so of two alike children on their way the other stays
            // until its own reply.
            if (const auto born = std::ranges::find(onTheirWay, child); born != onTheirWay.end())
                onTheirWay.erase(born);
            CharacterLogic::CreateChild(reply.newOne);
            // Read after the child is made and before the callback, so that all three get the same
            // number.
            const int32_t population = UserData::PopulationCount();
            QuestManager::Instance().Event(QuestManager::QuestType::CreateChild, population);
            AchievementsManager::Instance().Event(AchievementsManager::Type::CreateChild, population);
            callback();
            AnalyticsMananger::Instance().Event(AnalyticsMananger::EventType::worker_count, population);
        });
}
