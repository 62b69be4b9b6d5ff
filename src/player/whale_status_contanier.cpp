/*
 * Holds the levels of the whale's skills and answers what the player could afford to raise. Prices
 * come from the tables by skill and level, and the means from the inventory; nothing is spent
 * here. The whale's own level-up is judged through Growth, which looks up the skill levels in this
 * container.
 */
#include "player/whale_status_contanier.h"

#include "common/wire/server_parameter.h"
#include "core/changes.h"
#include "data/signed_in.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
bool CanPay(const DSWhale_Status_Setting* cost) {
    // No price counts as not payable, so callers may pass on a null from the tables.
    return cost && UserData::UserInventory->Have(cost->UpgradeCostItemID, cost->UpgradeCostItemValue);
}
}  // namespace

std::shared_ptr<WhaleStatusContanier> UserData::UserWhaleStatus = OfPlayer(UserWhaleStatus);

std::unique_ptr<WhaleStatusData> WhaleStatusData::Create(int32_t id, int32_t level) {
    auto status = std::make_unique<WhaleStatusData>();
    status->Setup(id);
    status->Level = level;
    return status;
}

void WhaleStatusData::OnUpgrade() {
    ++Level;
    Changes::Note(Change::Skills);
}

const DSWhale_Status_Setting* WhaleStatusData::GetCost() const { return SkillLevel(Key, Level); }
// The highest level is the last one with a row: if the rows end at 5, level 5 is the top.
bool WhaleStatusData::IsMaxLevel() const { return !SkillLevel(Key, Level + 1); }

void WhaleStatusContanier::Load(const std::vector<ServerParameter::WhaleStatus>& datas) {
    Clear();
    for (const ServerParameter::WhaleStatus& data : datas) Add(WhaleStatusData::Create(data.whaleStatusID, data.level));
}

bool WhaleStatusContanier::HasLearned() const {
    // A skill begins at 1, so only a higher level was learned.
    return std::ranges::any_of(GetAll(), [](const WhaleStatusData& skill) { return skill.Level > 1; });
}

bool WhaleStatusContanier::AbleStatusLevelUp() const {
    const auto band = RowsOf<DSWhale_Level_Setting>(UserData::Level);
    return std::ranges::any_of(band, [this](const DSWhale_Level_Setting& limit) {
        const WhaleStatusData* status = Get(limit.whaleStatusID);
        // A skill that the table names but the container lacks is passed over.
        return status && CanPay(status->GetCost());
    });
}

WhaleGrowth WhaleStatusContanier::Growth() const {
    // The lookup keeps a pointer to this container, so the result mustn't outlive it, and a
    // sign-in replaces the container. A missing skill counts as 0, below the starting level.
    return {UserData::Level, [this](int32_t statusID) {
                const WhaleStatusData* status = Get(statusID);
                return status ? status->Level : 0;
            }};
}

int32_t WhaleStatusContanier::AbleStatusLevelUpCount() const {
    const auto count = std::ranges::count_if(GetAll(), [](const WhaleStatusData& status) {
        // Each skill is weighed alone against the whole inventory. Two that cost the same item
        // both count, even if it suffices for just one.
        return CanPay(NextSkillPrice(UserData::Level, status.Key, status.Level));
    });
    return count != 0 ? static_cast<int32_t>(count) : AbleWhaleLevelUp();
}

bool WhaleStatusContanier::AbleWhaleLevelUp() const {
    const DSWhale_Level* price = Growth().Price();
    return price && UserData::UserInventory->Have(price->NextLevelRequiredItemID, price->NextLevelRequiredBaseValue);
}
