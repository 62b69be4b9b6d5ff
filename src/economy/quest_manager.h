#pragma once

#include "common/singleton.h"
#include "player/quest_data.h"

// Where the whole game reports what the player has done.
//     QuestManager::Instance().Event(QuestData::QuestType::FoodCraft);          // once more
//     QuestManager::Instance().Count(QuestData::QuestType::FoodCraft, 100);     // a hundred more
//     QuestManager::Instance().Event(QuestData::QuestType::WhaleLevel, level);  // it is at level now
class QuestManager : public Singleton<QuestManager> {
public:
    using QuestType = QuestData::QuestType;

    void Event(QuestType type);
    void Event(QuestType type, int32_t value);
    void Count(QuestType type, int32_t times);
    // The same for the quests of the season pass; Event does it, too.
    void SeasonPassEvent(QuestType type);
    void SeasonPassEvent(QuestType type, int32_t value);
    // Reports everything that can be seen from what the player owns.
    void Refresh();

    // The quest for the level of a kind of facility, or of its worker; None for kinds without one.
    static QuestType LevelQuest(std::string_view facilitiesType);
    static QuestType WorkerLevelQuest(std::string_view facilitiesType);

private:
    template<class Advance> void Report(QuestType type, bool isToastAllowed, Advance advance);
    template<class Advance> void ReportToSeasonPass(QuestType type, Advance advance);
};
