/*
 * Draws one cupboard cell for an item or a kind of helper and passes taps on to up to three
 * callbacks. A caller first runs Set or Tutorial, which fill in the picture, texts and owned
 * state, and then SetEquipped or SetLinked, which build on that and may write over it. Both of
 * these hide the equip and unequip frames and bring one back only for a selectable cell.
 */
#include "residents_ui/ui_character_selectable_slot.h"

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "residents_ui/wardrobe.h"

REGISTER_COMPONENT(UICharacterSelectableSlot);

namespace {
constexpr int32_t MyFriendText = 912;
}

void UICharacterSelectableSlot::OnCreate() {
    UIGarmentSlot::OnCreate();
    TellOf("Btn_Action", m_callback);
    // Not every cell has these buttons, so each is looked for before it gets a listener.
    if (m_buttonList.HasComponent("Btn_Equip")) TellOf("Btn_Equip", m_callbackEquip);
    if (m_buttonList.HasComponent("Btn_UnEquip")) TellOf("Btn_UnEquip", m_callbackUnEquip);
}

void UICharacterSelectableSlot::Set(int32_t key, OnKey callback, OnKey callbackEquip, OnKey callbackUnEquip) {
    // Tutorial shows the item as owned with a count of 1, so it must run first; the lines below
    // replace both with what the player really has.
    Tutorial(key, std::move(callback));
    m_callbackEquip = std::move(callbackEquip);
    m_callbackUnEquip = std::move(callbackUnEquip);
    if (m_imageList.HasComponent("ItemNew_Noti")) SetActive("ItemNew_Noti", UserData::UserInventory->IsNew(key));

    const bool isOwned = Wardrobe::Owned(key) > 0;
    SetOwned(isOwned);
    SetText("CountText", "");
    if (isOwned) ShowCount();
}

void UICharacterSelectableSlot::Set(const DSNpc& data, OnKey callback, OnKey callbackEquip, OnKey callbackUnEquip) {
    m_key = data.Key();
    m_callback = std::move(callback);
    m_callbackEquip = std::move(callbackEquip);
    m_callbackUnEquip = std::move(callbackUnEquip);
    SetIcon("Icon", data.Icon);
    SetText("NameText", Localization::GetText(data.Title_));
    if (m_imageList.HasComponent("ItemNew_Noti")) SetActive("ItemNew_Noti", UserData::UserInventory->IsNew(m_key));
    SetText("CountText", "");
    SetText("EquippedText", "");
    SetOwned(UserData::UserNpc->Has(m_key));
}

void UICharacterSelectableSlot::Tutorial(int32_t key, OnKey callback) {
    m_callback = std::move(callback);
    ShowItem(key);
    SetOwned(true);
    SetText("CountText", "1");
}

void UICharacterSelectableSlot::SetEquipped(bool selecable, bool equipped) {
    SetActive("Equipped", equipped);
    HideButtons();
    if (selecable) SetButtonStatus(equipped);
    if (!equipped) return;
    // What is worn counts as owned even if Set found none. Set then skipped the count, so it is
    // shown here.
    SetOwned(true);
    ShowCount();
}

void UICharacterSelectableSlot::SetLinked(bool selecable, bool linked, bool isMe, const std::string& uid) {
    if (isMe) {
        SetText("EquippedText", Text(MyFriendText));
    } else if (const CharacterModel* friendly = Wardrobe::FriendOf(CharacterManager::Instance().Get(uid))) {
        // With no friend at all neither branch runs and the text that Set wrote stays, so Set must
        // come before this on a reused cell.
        SetText("EquippedText", GameUtil::Format(Text(Words::FriendOf), friendly->m_data->m_nickName));
    }
    SetActive("Equipped", linked);
    HideButtons();
    if (selecable) SetButtonStatus(linked);
}

// Things that are worn up: how many lie in the wardrobe, of how many.
void UICharacterSelectableSlot::ShowCount() {
    // Other item types, and keys without an item row, keep the text they have. With 1 in the
    // inventory and 3 owned, the share is 1 of 3.
    const auto* item = TableDataManager::GetData<DSItem>(m_key);
    if (item && GameUtil::IsSameWord(item->Type, "character_prop"))
        ShowShare(UserData::UserInventory->GetCount(m_key), Wardrobe::Owned(m_key));
}

void UICharacterSelectableSlot::HideButtons() {
    for (const char* frame : {"EquipSelectable", "UnEquipSelectable"})
        if (m_imageList.HasComponent(frame)) SetActive(frame, false);  // small cells have none
}

void UICharacterSelectableSlot::SetButtonStatus(bool equipped) {
    // Exactly one frame is shown. Unlike HideButtons this does not check that the cell has them,
    // so selectable is for cells with both.
    SetActive("EquipSelectable", !equipped);
    SetActive("UnEquipSelectable", equipped);
}
