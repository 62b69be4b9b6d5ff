#pragma once

#include "common/npc_prices.h"
#include "common/tables/inhabitant_rows.h"
#include "data/container_base.h"

namespace ServerParameter {
struct Npc;
}

// A kind of small helper that the player has, with one entry for each of them.
class NpcData : public TableData<int32_t, DSNpc>, public NpcPrices {
public:
    struct NpcInfo {
        std::string m_key;  // new with every sign-in
    };

    static std::unique_ptr<NpcData> Create(int32_t npcId, int32_t level, int32_t count);

    int32_t m_level = 0;
    int32_t m_count = 0;
    std::vector<NpcInfo> m_npcInfo;

    NpcInfo& Incresse();  // one more of the kind
    void LevelUp();
    void Set(int32_t count);
    bool IsMaxLevel() const;
    RowList<DSNpc_Setting> Settings() const;  // the levels of the kind

private:
    void Setting();  // what follows from the level
};

// The player's helpers, by kind. They come from the server at every sign-in.
class NpcContainer : public ContainerBase<int32_t, NpcData> {
public:
    void Load(const std::vector<ServerParameter::Npc>& datas);
    int32_t GetCount() const;
    int32_t GetBoughtCount() const;  // without those that every player begins with

    // Whether the player can pay for another helper, or for a level where there is no room for one; and how many of
    // these offers there are.
    bool AbleToCreate() const;
    bool AbleToCreateAndLevelUp() const;
    bool AbleToCreateAndLevelUp(const DSNpc& kind) const;
    int32_t AbleToCreateCount() const;
    int32_t AbleToCreateAndLevelUpCount() const;
    // What a badge says of them: at least 1 while there is one.
    int32_t CountOnBadge() const;
};

namespace UserData {
extern std::shared_ptr<NpcContainer> UserNpc;
}
