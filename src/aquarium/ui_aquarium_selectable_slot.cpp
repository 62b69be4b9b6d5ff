#include "aquarium/ui_aquarium_selectable_slot.h"

#include "player/item_container.h"

REGISTER_COMPONENT(UIAquariumSelectableSlot);

void UIAquariumSelectableSlot::OnCreate() {
    UIGarmentSlot::OnCreate();
    TellOf("Btn_Action", m_callback);
}

void UIAquariumSelectableSlot::Set(int32_t key, const BigInt& count, OnKey callback) {
    m_callback = std::move(callback);
    ShowItem(key);
    SetActive("ItemNew_Noti", UserData::UserInventory->IsNew(key));
    const BigInt held = UserData::UserInventory->GetCount(key);
    SetOwned(held > 0);
    SetText("CountText", "");
    if (held > 0) ShowShare(count, held);
}
