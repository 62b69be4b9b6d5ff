#pragma once

#include "common/date_time.h"
#include "common/tables/inhabitant_rows.h"
#include "data/container_base.h"

namespace ServerParameter {
struct Child;
}

// A child, who grows up at m_remainTime.
class ChildData : public TableData<std::string, DSCharacter> {
public:
    static std::unique_ptr<ChildData> Create(const std::string& uid, int32_t characterID);
    // One who only plays in the nursery and never grows up. The server doesn't know them.
    static std::unique_ptr<ChildData> CreateDummy();

    std::string m_nickName;
    int32_t m_characterID = 0;
    DateTime m_remainTime;
    bool m_dummy = false;
    bool m_growing = false;                                    // lies on a growth spot
    bool m_isUnseen = false;                                   // has only just been born
    float m_productionCycle = 0, m_productionAutoAcquire = 0;  // as a resident's

    bool IsGrown() const;
    const DSCharacter_Setting* GetSetting() const;
    void SetProductionCycle();
};

// The children, by their unique ids. They come from the server at every sign-in.
class ChildContainer : public ContainerBase<std::string, ChildData> {
public:
    using ContainerBase::Add;

    void Load(const std::vector<ServerParameter::Child>& datas);
    ChildData& Add(const ServerParameter::Child& data);  // a newborn
    void SetProductionCycles();
    bool HasBorn() const;  // a child of the player's, who doesn't only play there
};

namespace UserData {
extern std::shared_ptr<ChildContainer> UserChildren;
}
