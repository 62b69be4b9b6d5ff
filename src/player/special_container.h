#pragma once

#include "common/date_time.h"
#include "common/tables/inhabitant_rows.h"
#include "data/container_base.h"

namespace ServerParameter {
struct Special;
}

// A special visitor.
class SpecialData : public TableData<int32_t, DSSpecial> {
public:
    static std::unique_ptr<SpecialData> Create(int32_t id);

    // Whether the player has marked them. Known to this device alone.
    static bool IsFavorite(int32_t id);
    static void ToggleFavorite(int32_t id);
    bool IsOver() const;  // their time is up

    const DSSpecial_Setting* m_setting = nullptr;  // what they do; null when the tables don't say
    std::string m_guid;                            // their name among the actors: "lovely-301"
    DateTime m_lastRewardDate;
    DateTime m_expiredDate;  // of one who leaves again
};

// The special visitors who are here.
class SpecialContainer : public ContainerBase<int32_t, SpecialData> {
public:
    // Those whose time is up are gone from here on, not before.
    void Load(const std::vector<ServerParameter::Special>& datas);
};

namespace UserData {
extern std::shared_ptr<SpecialContainer> UserSpecial;
}
