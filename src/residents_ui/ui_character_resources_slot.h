#pragma once

#include "residents_ui/ui_character_resources_popup.h"
#include "residents_ui/ui_character_selectable_slot.h"
#include "ui/cupboard_shelf.h"

class UICharacterResourcesSlot : public CupboardShelf<UICharacterSelectableSlot> {
public:
    using OnKey = UICharacterSelectableSlot::OnKey;

    void SetSlots(UICharacterResourcesPopup::ListType type, const CharacterModel& model, std::span<const int32_t> keys,
                  const OnKey& callback, const OnKey& callbackEquip, const OnKey& callbackUnEquip);
    // Helpers that the player has, each with its key in the world; and kinds that they don't have.
    void SetSlots(CharacterModel& model, std::span<const int32_t> npcs, std::span<const std::string> uids);
    void SetSlots(CharacterModel& model, std::span<const DSNpc* const> npcs);
};
