#pragma once

#include <span>

#include "aquarium/ui_aquarium_selectable_slot.h"
#include "ui/cupboard_shelf.h"

class UIAquariumResourcesSlot : public CupboardShelf<UIAquariumSelectableSlot> {
public:
    void SetSlots(std::span<const int32_t> keys, const UIAquariumSelectableSlot::OnKey& callback);
};
