#pragma once

#include "common/singleton.h"
#include "player/achievements_container.h"

// Where the game reports what counts for achievements. The player hears of each that is reached.
//     AchievementsManager::Instance().Event(AchievementsData::AchievementsType::Feeding);
class AchievementsManager : public Singleton<AchievementsManager> {
public:
    using Type = AchievementsData::AchievementsType;

    void Event(Type type);                 // once more
    void Count(Type type, int32_t times);  // so often more
    void Event(Type type, int32_t value);  // what it stands at now
    // Everything that stands at something.
    void Refresh();
};
