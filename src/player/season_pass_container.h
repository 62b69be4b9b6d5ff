#pragma once

#include "common/date_time.h"
#include "common/tables/event_rows.h"
#include "data/container_base.h"
#include "player/quest_data.h"

namespace ServerParameter {
struct EventSeasonPassQuest;
}

// A quest of the season pass.
class SeasonPassQuestData : public TableData<int32_t, DSSeasonpass_Questlist> {
public:
    static std::unique_ptr<SeasonPassQuestData> Create(int32_t id, int32_t count, bool completed);

    int32_t m_count = 0;
    bool m_completed = false;  // its reward was taken
    QuestData::QuestType m_questType = QuestData::QuestType::None;

    bool IsComplete() const { return m_count >= Data->Value; }  // then it counts no further
    bool IsCompleted() const { return m_completed; }
    bool IsClaimable() const { return IsComplete() && !IsCompleted(); }
    void Set(int32_t value);
    void Increse() { Increse(1); }
    void Increse(int32_t times);
    std::string Title() const;
};

// Today's quests of the season pass. Within the day the higher count wins, the server's or this device's.
class SeasonPassContainer : public ContainerBase<int32_t, SeasonPassQuestData> {
public:
    using ContainerBase::Get;

    // With reset, for a new deal of quests, what was counted here is forgotten.
    void Load(const std::vector<ServerParameter::EventSeasonPassQuest>& datas, bool reset);
    void Save() const;
    // What the save file knows, perhaps of an earlier day. Whose reward was taken, only the server knows.
    static std::vector<ServerParameter::EventSeasonPassQuest> Saved();
    std::vector<SeasonPassQuestData*> Get(QuestData::QuestType type) const;  // those whose reward wasn't taken yet

    DateTime m_lastUpdateTime;  // when counting began

private:
    std::string m_player;  // whose quests these are: another player's file must not get them
};
