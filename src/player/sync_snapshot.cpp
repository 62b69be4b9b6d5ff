/*
 * Copies the player's progress into an outgoing request, then moves the sync date on and saves. It
 * reads the containers that UserData::Init fills, so a sign-in has to come first. Calling it
 * changes state: the camera count is used up.
 */
#include "player/sync_snapshot.h"

#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"
#include "player/achievements_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"

void FillSnapshot(WebRequest::SyncData& request) {
    // Checked before the camera count is reset and before any container is touched.
    if (!UserData::IsInit()) throw std::logic_error("nobody has signed in whose state this request could bring along");
    request.completedGuideField = UserData::CompletedGuideField;
    request.lastSyncAccumulatedTime = OfflineManager::Instance().AccumulatedTime;
    // Reading sets the counter to 0, so the same rewards aren't counted again in the next request.
    request.cameraRewardCount = std::exchange(UserData::LastSyncCameraRewardCount, 0);
    for (const ItemData& item : UserData::UserInventory->GetAll())
        if (item.Data->Origin == 0) request.items.push_back({item.Key, item.Count.ToString()});
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll())
        request.facilities.push_back(
            {facility.Key, facility.Level, facility.Grade, facility.Worker ? facility.Worker->Level : 0});
    // Completed quests stay out, which is why the flag sent is a plain false.
    for (const QuestData& quest : UserData::UserQuest->GetAll())
        if (!quest.m_completed) request.quest.push_back({quest.Key, quest.Count, false});
    for (const AchievementsData& achievement : UserData::UserAchievements->GetAll())
        request.achievements.push_back({achievement.Key, achievement.m_level, achievement.m_count});

    UserData::LastSyncDate = Now();
    UserPrefs::Save();  // before the server can know it
}
