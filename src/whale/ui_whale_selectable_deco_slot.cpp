/*
 * A cell that shows one colour or prop with its owned, new and worn marks.
 */
#include "whale/ui_whale_selectable_deco_slot.h"

#include <algorithm>

#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "player/item_container.h"
#include "player/whale_deco.h"

REGISTER_COMPONENT(UIWhaleSelectableDecoSlot);

void UIWhaleSelectableDecoSlot::OnCreate() {
    UIGarmentSlot::OnCreate();
    TellOf("Btn_Action", m_callback);
}

void UIWhaleSelectableDecoSlot::Set(int32_t key, OnKey callback) {
    m_callback = std::move(callback);
    // Cells are used again for other keys, so the old mark and count must go.
    SetEquipped(false);
    ShowItem(key);

    const BigInt held = UserData::UserInventory->GetCount(key);
    SetOwned(held > 0);
    SetActive("ItemNew_Noti", held > 0 && UserData::UserInventory->IsNew(key));
    SetText("CountText", "");
    // With 5 held and 2 on the whale it shows 3 of 5; the max keeps the share from going below 0.
    if (held > 0 && TableDataManager::HasData<DSWhale_Prop>(key))
        ShowShare(std::max(held - UserData::UserWhaleDeco->m_datas.Count(key), BigInt(0)), held);
}

void UIWhaleSelectableDecoSlot::SetEquipped(bool equipped) { SetActive("Equipped", equipped); }
