#include "whale/ui_whale_selectable_deco_slot.h"

#include "engine/component_type.h"

void UIWhaleSelectableDecoSlot::Set(int32_t, OnKey, OnKey, OnKey) {}
void UIWhaleSelectableDecoSlot::SetEquipped(bool, bool) {}
REGISTER_COMPONENT(UIWhaleSelectableDecoSlot);
