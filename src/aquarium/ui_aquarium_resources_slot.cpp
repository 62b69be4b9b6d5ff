#include "aquarium/ui_aquarium_resources_slot.h"

#include "aquarium/aquarium_controller.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(UIAquariumResourcesSlot);

void UIAquariumResourcesSlot::OnCreate() {
    UIComponent::OnCreate();
    for (auto* slot : Owner()->GetAllInChildren<UIAquariumSelectableSlot>(true)) m_slots.emplace_back(slot);
}

void UIAquariumResourcesSlot::SetSlots(std::span<const int32_t> keys, const UIAquariumSelectableSlot::OnKey& callback) {
    const AquariumData* bowl = AquariumController::Bowl();
    for (size_t i = 0; i < m_slots.size(); ++i) {
        m_slots[i]->Owner()->SetActive(i < keys.size());
        if (i < keys.size()) m_slots[i]->Set(keys[i], bowl ? bowl->GetFreeCount(keys[i]) : 0, callback);
    }
}
