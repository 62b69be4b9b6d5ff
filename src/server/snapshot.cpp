/*
 * Merges a snapshot that the game sends into the account that the server keeps. Each list is
 * matched by id with what the account already has, and an entry that isn't found there is skipped,
 * so a snapshot can change what is owned but adds nothing to it. Facility levels keep the higher
 * value, while counts are taken as sent, though not below 0.
 */
#include "server/snapshot.h"

#include <algorithm>

#include "common/account/facilities.h"
#include "common/find_in.h"
#include "common/wire/sync_data.h"
#include "common/wire/user_account.h"

void StoreSnapshot(WebResponse::UserAccount& account, const WebRequest::SyncData& snapshot) {
    // Levels only ever rise, so an older snapshot that was overtaken does no harm.
    for (const ServerParameter::Facilities& facility : snapshot.facilities) {
        auto* owned = FindIn(account.userFacilities, facility.facilitiesID, &ServerParameter::Facilities::facilitiesID);
        if (!owned) continue;
        owned->facilitiesLevel = std::max(owned->facilitiesLevel, facility.facilitiesLevel);
        owned->facilitiesGrade = std::max(owned->facilitiesGrade, facility.facilitiesGrade);
        owned->workerLevel = std::max(owned->workerLevel, facility.workerLevel);
        // Comes after the three maxima, which take the snapshot's numbers without an upper bound.
        KeepWithinLevels(*owned);
    }
    for (const ServerParameter::Quest& quest : snapshot.quest) {
        auto* open = FindIn(account.userQuest, quest.questID, &ServerParameter::Quest::questID);
        // A completed quest keeps the count it has.
        if (open && !open->completed) open->count = std::max(quest.count, 0);
    }
    for (const ServerParameter::Achievements& achievement : snapshot.achievements) {
        auto* known = FindIn(account.userAchievements, achievement.achievementsID,
                             &ServerParameter::Achievements::achievementsID);
        if (known) known->count = std::max(achievement.count, 0);  // the same for all levels
    }
    // Bits are only ever added: 0101 with 0010 gives 0111.
    account.completedGuideField |= snapshot.completedGuideField;
    account.lastSyncAccumulatedTime = std::max(snapshot.lastSyncAccumulatedTime, 0);
}
