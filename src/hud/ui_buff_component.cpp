/*
 * Lays out a copy of a hidden template slot for each of the user's buffs, once the user data is
 * ready.
 */
#include "hud/ui_buff_component.h"

#include "data/signed_in.h"
#include "hud/ui_buff_slot.h"

REGISTER_COMPONENT(UIBuffComponent);

void UIBuffComponent::OnCreate() {
    UIComponent::OnCreate();
    m_buffSlot->Owner()->SetActive(false);
}

void UIBuffComponent::Refresh() {
    m_slots.Begin(*m_buffSlot);
    if (!UserData::IsInit()) return;
    for (BuffData& buff : UserData::UserBuff->GetAll()) m_slots.Next().Set(buff);
}
