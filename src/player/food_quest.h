#pragma once

#include "common/date_time.h"
#include "common/ordered_map.h"
#include "engine/reflect.h"

// The dishes that the whale asks for. A free place fills again after a while. Only this device knows them.
class FoodQuest {
public:
    static constexpr int32_t MaxSlotSize = 3;

    struct LocalData {
        int32_t m_key = 0;  // a row of the whale's food quests
        FIELDS(m_key)
    };
    DateTime m_nextUpdateTime;               // from then on the next free place may be filled
    OrderedMap<int32_t, LocalData> m_datas;  // by place, 0 to 2

    void Load();
    void Save() const;

    // The whale thinks of something for this place, if it is free.
    void AddQuest(int32_t index);
    // In each tick of a world: the whale thinks of the next dish when it is time, and once it may be fed at all.
    void Refill();
    // Ends one quest of that row. False when there was none.
    bool Done(int32_t id);
    bool HasQuestFood(int32_t foodID) const;

private:
    struct FoodQuestPrefs {
        uint64_t m_nextUpdateTime = 0;
        std::vector<LocalData> m_localQuestData;
        FIELDS(m_nextUpdateTime, m_localQuestData)
    };
};
