/*
 * Fills one row of the cupboard with cells for the given ids; pressing a cell opens the preview of
 * its item.
 */
#include "whale/ui_whale_resources_slot.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "player/whale_deco.h"
#include "ui/ui_manager.h"
#include "whale/ui_whale_preview_popup.h"

REGISTER_COMPONENT(UIWhaleResourcesSlot);

namespace {
void Look(int32_t id) {
    UIManager::Instance().ShowUI<UIWhalePreviewPopup>({.m_item = TableDataManager::GetData<DSItem>(id)});
}
}  // namespace

void UIWhaleResourcesSlot::SetSlots(UIWhaleResourcesPopup::ListType type, std::span<const int32_t> keys) {
    ForEach(keys.size(), [&](UIWhaleSelectableDecoSlot& cell, size_t i) {
        cell.Set(keys[i], &Look);
        // Has to follow Set, which takes the mark off. Things get no mark here, only their count.
        if (type == UIWhaleResourcesPopup::ListType::Color)
            cell.SetEquipped(keys[i] == UserData::UserWhaleDeco->m_skinID);
    });
}
