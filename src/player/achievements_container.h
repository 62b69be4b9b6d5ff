#pragma once

#include "common/tables/whale_rows.h"
#include "data/container_base.h"

namespace ServerParameter {
struct Achievements;
}

// An achievement at its current level.
class AchievementsData : public TableData<int32_t, DSWhale_Achievements> {
public:
    // The tables write them in lower case.
    enum class AchievementsType : int32_t {
        FountainShow,
        GroupPhotosynthesis,
        FacilitiesLevelUp,
        CameraQuest,
        WhaleLevel,
        CreateChild,
        Feeding,
        AquaPetCollection,
        AltarLevelUp,
        TicketRedemption,
        OpenShopRamdombox,
        EquipAquaPet,
        EquipAquaProp,
    };
    static std::unique_ptr<AchievementsData> Create(int32_t id, int32_t level, int32_t count);

    int32_t m_count = 0;
    int32_t m_level = 0;
    AchievementsType m_achievementsType = AchievementsType::FountainShow;

    void Increse() { Increse(1); }
    void Increse(int32_t times) { m_count += std::min(times, std::numeric_limits<int32_t>::max() - m_count); }
    void Set(int32_t value) { m_count = value; }

    // The goal and the reward of this level, or of the last one when all are done; null when the tables lack it.
    const DSWhale_Achievementslist* GetSetting() const { return m_setting; }
    bool IsComplete() const { return m_setting && m_count >= m_setting->Value; }
    bool IsMaxLevel() const;  // all are done
    bool IsClaimable() const { return IsComplete() && !IsMaxLevel(); }
    std::string Title() const;

private:
    const DSWhale_Achievementslist* m_setting = nullptr;
};

// The player's achievements. The server keeps their levels, and hears their counts with everything else that it is
// told.
class AchievementsContainer : public ContainerBase<int32_t, AchievementsData> {
public:
    using ContainerBase::Get;

    // The server's achievements, with the counts of the save file where they are ahead.
    void Load(const std::vector<ServerParameter::Achievements>& datas);
    void Save() const;
    AchievementsData* Get(AchievementsData::AchievementsType type) const;  // null when there is none
    bool HasExpired() const;  // one is missing: the server is to be asked again
};

namespace UserData {
extern std::shared_ptr<AchievementsContainer> UserAchievements;
}
