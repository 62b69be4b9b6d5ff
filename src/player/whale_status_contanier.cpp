#include "player/whale_status_contanier.h"

#include "common/wire/server_parameter.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
const DSWhale_Status_Setting* FindCost(int32_t statusID, int32_t level) {
    return TableDataManager::TableOf<DSWhale_Status_Setting>().Find(statusID).AtLevel(level);
}

bool CanPay(const DSWhale_Status_Setting* cost) {
    return cost && UserData::UserInventory->Have(cost->UpgradeCostItemID, cost->UpgradeCostItemValue);
}

// The skills that grow at the whale's level.
RowList<DSWhale_Level_Setting> Band() {
    return TableDataManager::TableOf<DSWhale_Level_Setting>().Find(UserData::Level);
}
}  // namespace

std::unique_ptr<WhaleStatusData> WhaleStatusData::Create(int32_t id, int32_t level) {
    auto status = std::make_unique<WhaleStatusData>();
    status->Setup(id);
    status->Level = level;
    return status;
}

const DSWhale_Status_Setting* WhaleStatusData::GetCost() const { return FindCost(Key, Level); }
bool WhaleStatusData::IsMaxLevel() const { return !FindCost(Key, Level + 1); }

void WhaleStatusContanier::Load(const std::vector<ServerParameter::WhaleStatus>& datas) {
    Clear();
    for (const ServerParameter::WhaleStatus& data : datas) Add(WhaleStatusData::Create(data.whaleStatusID, data.level));
}

bool WhaleStatusContanier::AbleStatusLevelUp() const {
    return std::ranges::any_of(Band(), [this](const DSWhale_Level_Setting& limit) {
        const WhaleStatusData* status = Get(limit.whaleStatusID);
        return status && CanPay(status->GetCost());
    });
}

int32_t WhaleStatusContanier::AbleStatusLevelUpCount() const {
    int32_t count = 0, levels = 0, maxLevels = 0;
    for (const DSWhale_Level_Setting& limit : Band()) {
        const WhaleStatusData* status = Get(limit.whaleStatusID);
        maxLevels += limit.MaxLevel;
        if (!status) continue;
        levels += status->Level;
        if (status->Level < limit.MaxLevel && CanPay(status->GetCost())) ++count;
    }
    if (count != 0 || maxLevels == 0 || levels < maxLevels) return count;
    const DSWhale_Level* level = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    return level && UserData::UserInventory->Have(level->NextLevelRequiredItemID, level->NextLevelRequiredBaseValue);
}
