#include "sea/away_controller.h"

#include "common/tables/whale_rows.h"
#include "economy/buff_manager.h"
#include "economy/facilities_logic.h"
#include "kitchen/food_pile.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/food_quest.h"
#include "player/quest_container.h"
#include "player/user_data.h"

namespace {
// The next harvest of somebody comes nearer, and then the moment when it is collected by itself. That is left for the
// island, where the heart has to show first: before that nobody knows what it is worth.
template<class Who> void PassTime(Who& who, float step) {
    constexpr float LastMoment = 1;
    if (who.m_productionCycle > 0)
        who.m_productionCycle = std::max(who.m_productionCycle - step, 0.0f);
    else if (who.m_productionAutoAcquire > LastMoment)
        who.m_productionAutoAcquire = std::max(who.m_productionAutoAcquire - step, LastMoment);
}
}  // namespace

// Each scene has its own manager, which ends them from its first refresh on.
void AwayController::OnStart() {
    if (UserData::IsInit()) Do("buffs", [] { BuffManager::Instance().Refresh(); });
    AppController::OnStart();
}

void AwayController::LiveOn(float step) {
    Do("the facilities", &FacilitiesLogic::CollectFinishedCycles);
    Do("the harvests", [step] {
        for (CharacterData& each : UserData::UserCharacter->GetAll()) PassTime(each, step);
        for (ChildData& each : UserData::UserChildren->GetAll()) PassTime(each, step);
    });
    Do("food quests", [] { UserData::UserQuest->m_foodQuests->Refill(); });
    Do("modifiers", &UserData::KeepCapability);
}

Routine AwayController::OnFoodStuffSync() {
    const auto* level = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    while (level && FoodPile::Free() >= 1) {
        co_await FoodPile::Wait(static_cast<float>(level->FoodStuffDuration));
        const DSWhale_Foodstuff* gain = nullptr;
        FacilitiesLogic::OnFoodStuff(gain);
    }
}
