/*
 * Fills a cell with a name and a button. Residents go by their nickname and helpers by their key
 * as digits; a selected one reads "[Pair]" instead, and its button can't be pressed.
 */
#include "residents_ui/ui_character_friend_slot.h"

#include "player/character_data.h"
#include "player/npc_container.h"

REGISTER_COMPONENT(UICharacterFriendSlot);

void UICharacterFriendSlot::Set(const CharacterData& data, bool selected, OnUid callback) {
    Set(data.m_nickName, selected, std::move(callback));
}

void UICharacterFriendSlot::Set(const NpcData& data, bool selected, OnUid callback) {
    Set(std::to_string(data.Key), selected, std::move(callback));
}

void UICharacterFriendSlot::Set(std::string name, bool selected, OnUid callback) {
    m_callback = std::move(callback);
    SetText("TitleText", selected ? "[Pair]" : std::move(name));
    GetButton("Btn_Select")->SetInteractable(!selected);
}
