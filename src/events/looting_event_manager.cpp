/*
 * Spreads the treasures of the looting event over places beside the player's facilities. OnCreate
 * gathers the places by facility; Load then matches treasures without a place to free ones, and
 * Renew has the treasures planned anew first. A spawn ID of 0 marks a treasure that waits for a
 * place.
 */
#include "events/looting_event_manager.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "engine/scene_object.h"
#include "events/looting_event_model.h"
#include "net/server_sync_time.h"
#include "player/facilities_container.h"

REGISTER_COMPONENT(LootingEventManager);

void LootingEventManager::OnCreate() {
    for (const DSFacilities& facility : TableDataManager::TableOf<DSFacilities>())
        for (SceneObject* group : Owner()->Children())
            if (GameUtil::IsSameWord(group->Name(), facility.Type))
                for (LootingEventModel* place : group->GetAllInChildren<LootingEventModel>(true))
                    m_group[facility.Key()].emplace_back(place);
}

void LootingEventManager::Load(const FacilitiesContainer& facilities, Treasures& treasures) {
    using Treasure = GameEvent::EventLootingModelData;
    std::vector<LootingEventModel*> free;
    std::vector<int32_t> taken;
    // A taken place counts even if its facility is missing; a free one is offered only if the
    // player has the facility.
    for (const auto& [id, places] : m_group)
        for (const Ref<LootingEventModel>& place : places)
            if (place->IsTaken())
                taken.push_back(place->ID());
            else if (facilities.Has(id))
                free.push_back(place.Get());
    // Places of an earlier visit are gone.
    for (Treasure& treasure : treasures)
        if (std::ranges::find(taken, treasure.m_spawnID) == taken.end()) treasure.m_spawnID = 0;

    // Brings the waiting treasures, with ID 0, to the front, so the loop below can use the first
    // ones. This reorders the caller's list.
    std::ranges::sort(treasures, {}, &Treasure::m_spawnID);
    GameUtil::ShuffleArray(free, Now().Millisecond());
    const auto limit = static_cast<size_t>(GameSetting::EventInt("LootingLimitedSpawnCount"));
    const auto waiting = static_cast<size_t>(std::ranges::count(treasures, 0, &Treasure::m_spawnID));
    const size_t bound = treasures.size() - waiting;
    // With a limit of 5, 3 bound, 4 waiting and 10 free, 2 are placed. The inner min keeps the
    // unsigned difference from wrapping when more are bound than the limit allows.
    const size_t count = std::min({limit - std::min(limit, bound), waiting, free.size()});
    for (size_t i = 0; i < count; ++i) free[i]->Set(treasures[i]);
}

void LootingEventManager::Load() { Load(*UserData::UserFacilities, GameEvent::EventLootingData::GetModels()); }

void LootingEventManager::Renew() {
    GameEvent::EventLootingData::Rebuild();
    Load();
}
