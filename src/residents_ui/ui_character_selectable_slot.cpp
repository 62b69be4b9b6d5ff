#include "residents_ui/ui_character_selectable_slot.h"

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/user_data.h"
#include "residents_ui/wardrobe.h"
#include "ui/ellipsised_text.h"

REGISTER_COMPONENT(UICharacterSelectableSlot);

namespace {
constexpr int32_t ShareText = 95, MyFriendText = 912, FriendOfText = 913;
}

void UICharacterSelectableSlot::OnCreate() {
    UIComponent::OnCreate();
    const auto tell = [this](const char* button, OnKey UICharacterSelectableSlot::* callback) {
        if (!m_buttonList.HasComponent(button)) return;
        SetClickListener(button, [this, callback] {
            if (const OnKey call = this->*callback) call(m_key);  // which may fill this cell anew
        });
    };
    tell("Btn_Action", &UICharacterSelectableSlot::m_callback);
    tell("Btn_Equip", &UICharacterSelectableSlot::m_callbackEquip);
    tell("Btn_UnEquip", &UICharacterSelectableSlot::m_callbackUnEquip);
}

void UICharacterSelectableSlot::Set(int32_t key, OnKey callback, OnKey callbackEquip, OnKey callbackUnEquip) {
    Tutorial(key, std::move(callback));
    m_callbackEquip = std::move(callbackEquip);
    m_callbackUnEquip = std::move(callbackUnEquip);
    if (m_imageList.HasComponent("ItemNew_Noti")) SetActive("ItemNew_Noti", UserData::UserInventory->IsNew(key));

    const bool isOwned = Wardrobe::Owned(key) > 0;
    const auto* price = isOwned ? nullptr : TableDataManager::TableOf<DSItem_Saleprice>().Find(key);
    SetOwned(isOwned);
    SetActive("LockIcon", !isOwned && !price);
    SetActive("SalePrice", price != nullptr);
    if (price) {
        SetItemIcon("SalePriceIcon", price->SalePriceItemID);
        SetText("SalePriceText", GameUtil::BigInteger::GetUnit(BigInt::FromText(price->SalePriceValue)));
    }
    SetText("CountText", "");
    if (isOwned) ShowCount();
}

void UICharacterSelectableSlot::Set(const DSNpc& data, OnKey callback, OnKey callbackEquip, OnKey callbackUnEquip) {
    m_key = data.Key();
    m_callback = std::move(callback);
    m_callbackEquip = std::move(callbackEquip);
    m_callbackUnEquip = std::move(callbackUnEquip);
    SetIcon("Icon", data.Icon);
    GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(data.Title_));
    if (m_imageList.HasComponent("ItemNew_Noti")) SetActive("ItemNew_Noti", UserData::UserInventory->IsNew(m_key));
    SetText("CountText", "");
    SetText("EquippedText", "");
    const bool isOwned = UserData::UserNpc->Has(m_key);
    SetOwned(isOwned);
    SetActive("SalePrice", false);
    SetActive("LockIcon", !isOwned);
}

void UICharacterSelectableSlot::Tutorial(int32_t key, OnKey callback) {
    m_key = key;
    m_callback = std::move(callback);
    if (const auto* item = TableDataManager::GetData<DSItem>(key)) {
        SetIcon("Icon", item->Icon);
        GetImage("Icon")->SetColor(ItemData::GetIconColor(*item));
        GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(item->Title_));
    }
    SetOwned(true);
    SetText("CountText", "1");
}

void UICharacterSelectableSlot::SetEquipped(bool selecable, bool equipped) {
    SetActive("Equipped", equipped);
    HideButtons();
    if (selecable) SetButtonStatus(equipped);
    if (!equipped) return;
    SetOwned(true);
    ShowCount();
}

void UICharacterSelectableSlot::SetLinked(bool selecable, bool linked, bool isMe, const std::string& uid) {
    if (isMe) {
        SetText("EquippedText", Text(MyFriendText));
    } else if (const CharacterModel* friendly = Wardrobe::FriendOf(CharacterManager::Instance().Get(uid))) {
        SetText("EquippedText", GameUtil::Format(Text(FriendOfText), friendly->m_data->m_nickName));
    }
    SetActive("Equipped", linked);
    HideButtons();
    if (selecable) SetButtonStatus(linked);
}

// Things that are worn up: how many lie in the wardrobe, of how many.
void UICharacterSelectableSlot::ShowCount() {
    const auto* item = TableDataManager::GetData<DSItem>(m_key);
    if (!item || !GameUtil::IsSameWord(item->Type, "character_prop")) return;
    SetText("CountText", GameUtil::Format(Text(ShareText), UserData::UserInventory->GetCount(m_key).ToString(),
                                          Wardrobe::Owned(m_key).ToString()));
}

void UICharacterSelectableSlot::SetOwned(bool owned) {
    SetActive("Dimmed", !owned);
    SetActive("Locked", !owned);
    SetActive("Unlocked", owned);
    if (!owned) return;
    SetActive("SalePrice", false);
    SetActive("LockIcon", false);
}

void UICharacterSelectableSlot::HideButtons() {
    for (const char* frame : {"EquipSelectable", "UnEquipSelectable"})
        if (m_imageList.HasComponent(frame)) SetActive(frame, false);  // small cells have none
}

void UICharacterSelectableSlot::SetButtonStatus(bool equipped) {
    SetActive("EquipSelectable", !equipped);
    SetActive("UnEquipSelectable", equipped);
}
