/*
 * Asks the server to let a child grow up and, once the reply is there, brings the player's data in
 * line with it. The package is granted, the resident added and the child removed before the
 * callback runs; the change of population, the island and the quests follow after it.
 */
#include "actors/growth_requests.h"

#include "common/wire/resident_operations.h"
#include "core/changes.h"
#include "core/island.h"
#include "economy/quest_manager.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/new_request.h"

// What the resident makes counts from the next tick on, and leaves hearts.
WebTask WebRequestAPI::GrowthUp(const std::string& childID, bool ignoreTime,
                                Callback<void(CharacterData& resident, int32_t rewardPackageID)> callback) {
    auto request = NewRequest<WebRequest::GrowthUp>();
    request.childID = childID;
    request.ignoreTime = ignoreTime;
    // The id is captured as a copy, since the caller's string may be gone by the time the reply
    // arrives.
    return WebRequestManager::Instance().Request(request, [childID, callback](const WebResponse::GrowthUp& reply) {
        GrantPackage(reply.rewardPackageID, false);
        CharacterData& resident = UserData::UserCharacter->Add(reply.newOne);
        UserData::UserChildren->Remove(childID);
        callback(resident, reply.rewardPackageID);
        Changes::Note(Change::Population);
        if (Island* island = Island::Instance()) island->Refresh();
        QuestManager::Instance().Event(QuestManager::QuestType::GlowthUpChild,
                                       static_cast<int32_t>(UserData::UserCharacter->Count()));
    });
}
