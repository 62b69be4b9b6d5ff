/*
 * Keeps the progress of achievements in the player's data in two ways: a value replaces the count,
 * or a number of times is added to it. Both note the change for others and show a toast when an
 * achievement becomes complete.
 */
#include "economy/achievements_manager.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "core/changes.h"
#include "core/island.h"
#include "data/localization.h"
#include "player/aquarium_container.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/user_population.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t CompletedText = 20004;

void TellCompletion() {
    // From the island only, which the player may have left by the time they read it.
    std::function<void()> shortcut;
    if (Island::Instance())
        shortcut = [] {
            if (Island::Instance()) UIManager::Instance().ShowUI("UIAchievement");
        };
    GameNotificationManager::Toast(Text(CompletedText), shortcut);
}
}  // namespace

// For values that are known as a whole, such as a level. The same value again ends early, without
// a note of change.
void AchievementsManager::Event(Type type, int32_t value) {
    AchievementsData* achievement = UserData::UserAchievements->Get(type);
    if (!achievement || achievement->m_count == value) return;
    // Compared with the state after Set, so the toast comes only at the step that completes it,
    // not at later ones.
    const bool wasComplete = achievement->IsComplete();
    achievement->Set(value);
    Changes::Note(Change::Achievements);
    if (!wasComplete && achievement->IsComplete()) TellCompletion();
}

void AchievementsManager::Event(Type type) { Count(type, 1); }

void AchievementsManager::Count(Type type, int32_t times) {
    AchievementsData* achievement = UserData::UserAchievements->Get(type);
    if (!achievement || times <= 0) return;
    const bool wasComplete = achievement->IsComplete();
    achievement->Increse(times);
    Changes::Note(Change::Achievements);
    // Until the tutorial is done the progress counts but no toast shows; the Event that sets a
    // value doesn't wait for that.
    if (!wasComplete && achievement->IsComplete() && UserData::CompetedTutorial) TellCompletion();
}

// Reads the totals from the player's present state. They are set and not added, so calling this
// again counts nothing twice.
void AchievementsManager::Refresh() {
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll())
        if (GameUtil::IsSameWord(facility.Data->Type, "altar")) Event(Type::AltarLevelUp, facility.Level);
    Event(Type::CreateChild, UserData::PopulationCount());
    Event(Type::WhaleLevel, UserData::Level);
    Event(Type::EquipAquaPet, UserData::UserAquarium->TotalActivePets());
    Event(Type::EquipAquaProp, UserData::UserAquarium->TotalActiveProps());
}
