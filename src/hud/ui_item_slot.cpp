/*
 * Fills an item's cell through the overloads of Set, which all end in Show. Each settles m_item
 * first, because Show takes the icon's colour from it and the tap listener reads it later.
 */
#include "hud/ui_item_slot.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "player/item_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIItemSlot);

void UIItemSlot::OnCreate() {
    UIComponent::OnCreate();
    // A cell without an Icon button is only looked at and gets no listener.
    if (!m_buttonList.HasComponent("Icon")) return;
    SetClickListener("Icon", [this] {
        if (m_item) UIManager::Instance().ShowItemTooltip(m_item);
    });
}

void UIItemSlot::Set(int32_t itemID) {
    m_item = TableDataManager::GetData<DSItem>(itemID);
    Show(GetItemIcon(itemID), "", GetItemType(itemID));
}

void UIItemSlot::Set(int32_t itemID, const BigInt& count) {
    m_item = TableDataManager::GetData<DSItem>(itemID);
    Show(GetItemIcon(itemID), GameUtil::CountText(count), GetItemType(itemID));
}

void UIItemSlot::Set(int32_t itemID, std::string_view typeIcon) {
    m_item = TableDataManager::GetData<DSItem>(itemID);
    Show(GetItemIcon(itemID), "", GetSprite(typeIcon));
}

void UIItemSlot::Set(const std::string& icon, const std::string& text) {
    // Otherwise a reused cell would still open its former item's tooltip and keep that item's
    // colour.
    m_item = nullptr;
    Show(GetSprite(icon), text, nullptr);
}

void UIItemSlot::Show(const Sprite* icon, std::string text, const Sprite* mark) {
    GetImage("Icon")->SetSprite(icon);
    GetImage("Icon")->SetColor(m_item ? ItemData::GetIconColor(*m_item) : glm::vec4(1));
    SetText("CountText", std::move(text));
    // The mark is optional in a cell. Without a sprite it is hidden, so none remains from before.
    if (!m_imageList.HasComponent("TypeIcon")) return;
    GetImage("TypeIcon")->SetSprite(mark);
    SetActive("TypeIcon", mark != nullptr);
}
