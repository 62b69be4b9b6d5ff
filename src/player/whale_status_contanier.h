#pragma once

#include "common/tables/whale_rows.h"
#include "common/whale_growth.h"
#include "data/container_base.h"

namespace ServerParameter {
struct WhaleStatus;
}

// A skill of the whale. It starts at level 1, which players see as 0.
class WhaleStatusData : public TableData<int32_t, DSWhale_Status> {
public:
    static std::unique_ptr<WhaleStatusData> Create(int32_t id, int32_t level);

    int32_t Level = 0;

    void OnUpgrade();
    bool IsMaxLevel() const;
    // What the next level costs; null when there is none.
    const DSWhale_Status_Setting* GetCost() const;
};

// The whale's skills. They come from the server at every sign-in.
class WhaleStatusContanier : public ContainerBase<int32_t, WhaleStatusData> {
public:
    void Load(const std::vector<ServerParameter::WhaleStatus>& datas);

    bool HasLearned() const;  // something, from the player
    // The way to the whale's next level.
    WhaleGrowth Growth() const;
    // Whether the player can pay for a skill that the whale's level lets grow.
    bool AbleStatusLevelUp() const;
    // How many of them; when none is left, 1 if the whale itself can level up.
    int32_t AbleStatusLevelUpCount() const;
    // Whether the whale itself can: all its skills are ready, and the player can pay.
    bool AbleWhaleLevelUp() const;
};

namespace UserData {
extern std::shared_ptr<WhaleStatusContanier> UserWhaleStatus;
}
