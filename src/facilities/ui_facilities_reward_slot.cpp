/*
 * Turns what a new facility brings into a row of slots: first the items of its package, then its
 * worker, then the room for inhabitants. ShowAll starts the row from the given slot and takes
 * another for each entry, while an ID or count of zero takes none.
 */
#include "facilities/ui_facilities_reward_slot.h"

#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"

REGISTER_COMPONENT(UIFacilitiesRewardSlot);

void UIFacilitiesRewardSlot::SetWorker(int32_t workerID) {
    // An unknown worker still gets its slot and text, only without an icon.
    const auto* worker = TableDataManager::GetData<DSFacilities_Worker>(workerID);
    Set(worker ? worker->Icon : "", Text(Words::New));
}

void UIFacilitiesRewardSlot::SetIncresePopulation(int32_t count) {
    Set("Icon/Character/icon_character_population", "+" + std::to_string(count));
}

void UIFacilitiesRewardSlot::ShowAll(const DSFacilities& row, UIFacilitiesRewardSlot& first,
                                     CopiedRows<UIFacilitiesRewardSlot>& slots) {
    slots.Begin(first);
    for (const DSPackage_Setting& gift : RowsOf<DSPackage_Setting>(row.InitRewardPackageID))
        slots.Next().Set(gift.ItemID, BigInt::FromText(gift.Count));
    if (row.InitWorkerID != 0) slots.Next().SetWorker(row.InitWorkerID);
    if (row.IncresePopulation != 0) slots.Next().SetIncresePopulation(row.IncresePopulation);
}
