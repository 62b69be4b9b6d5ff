#include "aquarium/ui_aquarium_sound_slot.h"

#include "aquarium/ui_aquarium_sound.h"
#include "common/tables/general_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "player/aquarium_container.h"
#include "player/item_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIAquariumSoundSlot);

void UIAquariumSoundSlot::OnCreate() {
    UIComponent::OnCreate();
    if (m_buttonList.HasComponent("Btn_Play")) AddClickListener<&UIAquariumSoundSlot::OnPlay>("Btn_Play");
}

void UIAquariumSoundSlot::Set(const DSSound& data) {
    m_data = &data;
    if (m_imageList.HasComponent("ItemNew_Noti")) SetActive("ItemNew_Noti", UserData::UserInventory->IsNew("sound"));
    SetItemIcon("Icon", data.Key());
    const auto* item = TableDataManager::GetData<DSItem>(data.Key());
    if (!item) return;
    SetText("TitleText", Localization::GetText(item->Title_));
    SetText("SubText", Localization::GetText(item->Desc_));
}

void UIAquariumSoundSlot::OnPlay() {
    UserData::UserAquarium->m_soundID = m_data->Key();
    UIAquariumSound::Play(m_data->Key(), 1);
    UIManager::Instance().Refresh<UIAquariumSound>();
}
