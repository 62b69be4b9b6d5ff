#include "facilities/ui_facilities_reward_slot.h"

#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/clone.h"

REGISTER_COMPONENT(UIFacilitiesRewardSlot);

void UIFacilitiesRewardSlot::SetWorker(int32_t workerID) {
    const auto* worker = TableDataManager::GetData<DSFacilities_Worker>(workerID);
    Set(worker ? worker->Icon : "", Text(6));
}

void UIFacilitiesRewardSlot::SetIncresePopulation(int32_t count) {
    Set("Icon/Character/icon_character_population", "+" + std::to_string(count));
}

void UIFacilitiesRewardSlot::ShowAll(const DSFacilities& row, UIFacilitiesRewardSlot& first,
                                     std::vector<Ref<UIFacilitiesRewardSlot>>& slots) {
    first.Owner()->SetActive(false);
    for (const auto& slot : slots) slot->Owner()->SetActive(false);
    size_t used = 0;
    const auto next = [&]() -> UIFacilitiesRewardSlot& {
        if (used == slots.size())
            slots.emplace_back(Clone(*first.Owner(), first.Owner()->Parent())->Get<UIFacilitiesRewardSlot>());
        UIFacilitiesRewardSlot& slot = *slots[used++];
        slot.Owner()->SetActive(true);
        return slot;
    };
    for (const DSPackage_Setting& gift : TableDataManager::TableOf<DSPackage_Setting>().Find(row.InitRewardPackageID))
        next().Set(gift.ItemID, BigInt::FromText(gift.Count));
    if (row.InitWorkerID != 0) next().SetWorker(row.InitWorkerID);
    if (row.IncresePopulation != 0) next().SetIncresePopulation(row.IncresePopulation);
}
