/*
 * Buys helpers and raises their level. Both calls fill in a request and hand it over with a
 * function that takes the cost, changes the player's data, calls back and notes a change of the
 * population. A purchase also puts the new helper on the whale and reports the new counts to
 * analytics and quests.
 */
#include "actors/npc_requests.h"

#include "actors/character_manager.h"
#include "actors/path_finder_manager.h"
#include "common/wire/npc_operations.h"
#include "core/changes.h"
#include "economy/quest_manager.h"
#include "economy/server_steps.h"
#include "net/analytics_mananger.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"

namespace {
// The price is that of what the player has now, so it is paid first.
NpcData& AddNpc(int32_t npcID) {
    NpcContainer& npcs = *UserData::UserNpc;
    if (NpcData* npc = npcs.Get(npcID)) {
        TakeCost(npc->m_increaseCountRequiredItemID, npc->m_increaseCountRequiredValue);
        npc->Incresse();
        return *npc;
    }
    // There is no entry yet whose price could be read, so one is made before paying and joins the
    // container after it.
    auto first = NpcData::Create(npcID, 1, 1);
    TakeCost(first->Data->InitRequiredItemID, first->Data->InitRequiredValue);
    return npcs.Add(std::move(first));
}
}  // namespace

WebTask WebRequestAPI::CreateNPC(int32_t npcID, Callback<void(const std::string& key)> callback) {
    auto request = NewRequest<WebRequest::CreateNpc>();
    request.npcID = npcID;
    return WebRequestManager::Instance().Request(request, [npcID, callback] {
        NpcData& npc = AddNpc(npcID);
        // The last entry is taken for the one just bought, so new ones must be appended. Without a
        // spawn point Load puts nobody there, but the helper is owned all the same and the
        // callback gets the key.
        const NpcData::NpcInfo info = npc.m_npcInfo.back();
        CharacterManager::Instance().Load(PathFinderManager::Instance().GetSpawnPoint(), npc, info);
        callback(info.m_key);
        Changes::Note(Change::Population);
        AnalyticsMananger::Instance().Event(AnalyticsMananger::EventType::npc_count, UserData::UserNpc->GetCount());
        QuestManager::Instance().Event(QuestManager::QuestType::CreatePets, UserData::UserNpc->GetBoughtCount());
    });
}

WebTask WebRequestAPI::NPCLevelUp(int32_t npcID, Callback<> callback) {
    auto request = NewRequest<WebRequest::NpcLevelUp>();
    request.npcID = npcID;
    return WebRequestManager::Instance().Request(request, [npcID, callback] {
        NpcData* npc = UserData::UserNpc->Get(npcID);
        // Thrown before anything is paid or changed.
        if (!npc) throw OutOfLine(std::to_string(npcID) + " is no helper of this player");
        TakeCost(npc->m_nextLevelRequiredItemID, npc->m_nextLevelRequiredValue);
        npc->LevelUp();
        callback();
        Changes::Note(Change::Population);
    });
}
