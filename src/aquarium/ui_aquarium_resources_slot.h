#pragma once

#include <span>

#include "aquarium/ui_aquarium_selectable_slot.h"

// A row of the aquarium's shelf. What has no place in it isn't shown.
class UIAquariumResourcesSlot : public UIComponent {
public:
    void OnCreate() override;
    void SetSlots(std::span<const int32_t> keys, const UIAquariumSelectableSlot::OnKey& callback);

private:
    std::vector<Ref<UIAquariumSelectableSlot>> m_slots;
};
