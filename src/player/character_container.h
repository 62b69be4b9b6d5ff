#pragma once

#include "player/character_data.h"

namespace ServerParameter {
struct Character;
}

// The residents, by their unique ids.
class CharacterContainer : public ContainerBase<std::string, CharacterData> {
public:
    using ContainerBase::Add;

    void Load(const std::vector<ServerParameter::Character>& datas);
    void Save() const;
    // A resident who is new on the whale.
    CharacterData& Add(const ServerParameter::Character& data);

    int32_t GetHoldItemCount(int32_t itemID) const;  // how often somebody wears it
    int32_t TotalEquippedPropCount() const;          // things and colours, without moves
    int32_t TotalAffectionLevel() const;             // what the presents of the album are for
    void SetProductionCycles();

private:
    struct LocalSaveData {
        std::string m_id;
        int32_t m_photosynthesis = 0;
        bool m_bookmark = false;
        int32_t m_doing = 0;
        int64_t m_connectedTime = 0, m_affectioLastUpdate = 0;  // seconds since 1970; 0 is none
        int32_t m_affectionDailyUpdateCount = 0;
        int32_t m_affection = std::numeric_limits<int32_t>::max();  // what m_doing comes on top of; older files lack it
        FIELDS(m_id, m_photosynthesis, m_bookmark, m_doing, m_connectedTime, m_affectioLastUpdate,
               m_affectionDailyUpdateCount, m_affection)
    };
    struct ContainerPrefs {
        std::vector<LocalSaveData> m_localDatas;
        FIELDS(m_localDatas)
    };
    static void Restore(CharacterData& character, const LocalSaveData& local, DateTime now);
};

namespace UserData {
extern std::shared_ptr<CharacterContainer> UserCharacter;
extern std::vector<int32_t> UserRewardedAffection;  // rewards already taken
// Takes what the residents wear out of the free stock.
void RefreshInventory();
}  // namespace UserData
