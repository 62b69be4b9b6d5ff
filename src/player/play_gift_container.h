#pragma once

#include "common/date_time.h"
#include "common/tables/event_rows.h"
#include "data/container_base.h"

// The next present at a place of the world. Its key is the place.
class PlayGiftData : public TableData<int32_t, DSPlaygift> {
public:
    static std::unique_ptr<PlayGiftData> Create(int32_t index, int32_t id, DateTime nextSpawnTime);

    int32_t m_playGiftID = 0;
    DateTime m_nextSpawnTime;
};

// The presents to come. Only this device knows them.
class PlayGiftContainer : public ContainerBase<int32_t, PlayGiftData> {
public:
    bool HasArrived() const;  // any of them
    void Load();
    void Save() const;
};

namespace UserData {
extern std::shared_ptr<PlayGiftContainer> UserPlayGift;
}
