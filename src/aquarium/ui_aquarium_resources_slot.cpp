#include "aquarium/ui_aquarium_resources_slot.h"

#include "aquarium/aquarium_controller.h"

REGISTER_COMPONENT(UIAquariumResourcesSlot);

void UIAquariumResourcesSlot::SetSlots(std::span<const int32_t> keys, const UIAquariumSelectableSlot::OnKey& callback) {
    const AquariumData* bowl = AquariumController::Bowl();
    ForEach(keys.size(), [&](UIAquariumSelectableSlot& cell, size_t i) {
        cell.Set(keys[i], bowl ? bowl->GetFreeCount(keys[i]) : 0, callback);
    });
}
