#pragma once

#include "common/tables/quest_type.h"
#include "data/container_base.h"

// A goal that the whale has set: so many of something, or something at a level.
class QuestData : public TableData<int32_t, DSWhale_Questlist> {
public:
    using QuestType = ::QuestType;

    static std::unique_ptr<QuestData> Create(int32_t id, int32_t count, bool completed);
    static QuestType GetType(std::string_view text);  // in any case of letters; None for what isn't one

    std::string Title() const;
    std::string NavigationErrorMessage() const;  // when the player can't be led to where it is done
    bool IsCompleted() const { return m_completed; }
    bool IsComplete() const;  // the goal is reached; from then on the count stands still
    bool IsClaimable() const { return IsComplete() && !IsCompleted(); }
    void Set(int32_t value);
    void Increse() { Increse(1); }
    void Increse(int32_t times);

    bool m_completed = false;  // the reward was taken
    QuestType m_questType = QuestType::None;
    int32_t Count = 0;
};
