#pragma once

#include "whale/ui_whale_resources_popup.h"
#include "whale/ui_whale_selectable_deco_slot.h"

// A row of the whale's cupboard. What has no place in it isn't shown.
class UIWhaleResourcesSlot : public UIComponent {
public:
    void OnCreate() override;
    void SetSlots(UIWhaleResourcesPopup::ListType type, std::span<const int32_t> keys);

private:
    std::vector<Ref<UIWhaleSelectableDecoSlot>> m_slots;
};
