/*
 * Shows a prop by the title and icon of its item row, and hands the prop to the callback when the
 * button is pressed. A press before Set does nothing.
 */
#include "residents_ui/ui_character_prop_slot.h"

#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"

REGISTER_COMPONENT(UICharacterPropSlot);

void UICharacterPropSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("Btn_Select", "Select", [this] {
        if (m_data && m_callback) m_callback(*m_data);
    });
}

void UICharacterPropSlot::Set(const DSCharacter_Prop& data, OnProp callback) {
    // Only the address is kept, so the row must outlive its use by this cell.
    m_data = &data;
    m_callback = std::move(callback);
    const auto* item = TableDataManager::GetData<DSItem>(data.Key());
    if (!item) return;
    SetText("TitleText", Localization::GetText(item->Title_));
    if (Image* icon = m_imageList["Icon"]) SetTexture(item->Icon, *icon);
}

void UICharacterPropSlot::SetTexture(std::string_view path, Image& image) {
    if (const Sprite* sprite = GetSprite(path)) image.SetSprite(sprite);
}
