#pragma once

#include "common/date_time.h"
#include "common/wire/server_parameter.h"
#include "player/quest_data.h"

class FoodQuest;

// The quests that the server has given so far. Progress is reported to QuestManager.
class QuestContainer : public ContainerBase<int32_t, QuestData> {
public:
    QuestContainer();
    ~QuestContainer() override;

    using ContainerBase::Get;
    std::vector<QuestData*> Get(QuestData::QuestType type) const;  // those whose reward wasn't taken yet
    int32_t LastQuestIndex() const;                                // how far the player has come; 0 before the first
    std::vector<const DSWhale_Questlist*> NextQuestList(int32_t count) const;
    bool HasExpired() const;  // there is room for more: the server has some
    bool IsCameraQuestDue() const;
    int32_t FullStackFoodQuestTimeRemaining() const;

    // The server's quests, with the counts of the save file where they are ahead.
    void Load(const std::vector<ServerParameter::Quest>& datas);
    void Save() const;

    int32_t MaxQuestSlotSize = 0;
    int32_t QuestSlotSize = 0;
    DateTime m_nextCameraQuest;
    std::unique_ptr<FoodQuest> m_foodQuests;  // what the whale would like to eat
};

namespace UserData {
extern std::shared_ptr<QuestContainer> UserQuest;
extern int32_t IncreaseQuestSlot;
extern int32_t LastSyncCameraRewardCount;
}  // namespace UserData
