#pragma once

#include "common/date_time.h"
#include "data/container_base.h"

struct DSBuff_Setting;

// A bonus that lasts for a while.
class BuffData : public TableData<int32_t, DSBuff> {
public:
    static std::unique_ptr<BuffData> Create(int32_t buffID);  // from now on
    static std::unique_ptr<BuffData> Create(int32_t buffID, DateTime endTime);

    bool IsOver() const;
    std::vector<std::string> Descriptions() const;  // a line for each thing it does

    DateTime m_endTime;
    int32_t m_seconds = 0;  // that it lasts in all
    int32_t m_stack = 1;
    std::vector<const DSBuff_Setting*> m_setting;
};

// The bonuses in force. Only this device knows them. Call BuffManager::Refresh after adding some.
class BuffContainer : public ContainerBase<int32_t, BuffData> {
public:
    using ContainerBase::Add;
    void Add(int32_t buffID);
    void Load();
    void Save() const;
};

namespace UserData {
extern std::shared_ptr<BuffContainer> UserBuff;
}
