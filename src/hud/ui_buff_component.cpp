#include "hud/ui_buff_component.h"

#include "engine/clone.h"
#include "hud/ui_buff_slot.h"
#include "player/user_data.h"

REGISTER_COMPONENT(UIBuffComponent);

void UIBuffComponent::OnCreate() {
    UIComponent::OnCreate();
    m_buffSlot->Owner()->SetActive(false);
}

void UIBuffComponent::Refresh() {
    for (const auto& slot : m_slots) slot->Owner()->SetActive(false);
    if (!UserData::IsInit()) return;
    size_t shown = 0;
    for (BuffData& buff : UserData::UserBuff->GetAll()) {
        if (shown == m_slots.size()) m_slots.emplace_back(Clone(*m_buffSlot->Owner(), Owner())->Get<UIBuffSlot>());
        m_slots[shown++]->Set(buff);
    }
}
