#include "aquarium/ui_aquarium_selectable_slot.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "player/user_data.h"

REGISTER_COMPONENT(UIAquariumSelectableSlot);

void UIAquariumSelectableSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIAquariumSelectableSlot::OnClick>("Btn_Action");
}

void UIAquariumSelectableSlot::Set(int32_t key, const BigInt& count, OnKey callback) {
    constexpr int32_t ShareText = 95;
    m_key = key;
    m_callback = std::move(callback);
    SetActive("ItemNew_Noti", UserData::UserInventory->IsNew(key));
    if (const auto* item = TableDataManager::GetData<DSItem>(key)) {
        SetIcon("Icon", item->Icon);
        SetText("NameText", Localization::GetText(item->Title_));
    }
    const BigInt held = UserData::UserInventory->GetCount(key);
    for (const char* name : {"Dimmed", "Locked"}) SetActive(name, held <= 0);
    SetText("CountText", held > 0 ? GameUtil::Format(Text(ShareText), count.ToString(), held.ToString()) : "");
}

void UIAquariumSelectableSlot::OnClick() {
    if (const OnKey call = m_callback) call(m_key);  // which may fill this cell anew
}
