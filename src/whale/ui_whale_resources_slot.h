/*
 * One row of cells in the whale's cupboard, filled from a span of ids.
 */
#pragma once

#include "ui/cupboard_shelf.h"
#include "whale/ui_whale_resources_popup.h"
#include "whale/ui_whale_selectable_deco_slot.h"

class UIWhaleResourcesSlot : public CupboardShelf<UIWhaleSelectableDecoSlot> {
public:
    void SetSlots(UIWhaleResourcesPopup::ListType type, std::span<const int32_t> keys);
};
