/*
 * Shows one running buff with a countdown. Set ties the slot to a buff and starts the timer, whose
 * ticks go to UpdateTimer and whose end switches the slot off.
 */
#include "hud/ui_buff_slot.h"

#include "common/tables/aquarium_rows.h"
#include "core/countdown_timer.h"
#include "hud/time_text.h"
#include "hud/ui_buff_tooltip.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIBuffSlot);

void UIBuffSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIBuffSlot::ShowTooltip>("Btn_Info");
    m_timer = Get<CountdownTimer>();
}

void UIBuffSlot::Set(BuffData& buff) {
    m_buff = &buff;
    m_duration = static_cast<uint64_t>(buff.Data->Duration);
    SetIcon("Icon", buff.Data->Icon);
    m_timer->Setup(
        buff.m_endTime, [this](float remain) { UpdateTimer(remain); }, [this] { Owner()->SetActive(false); });
    m_timer->StartTimer();
}

void UIBuffSlot::UpdateTimer(float remain) {
    if (remain <= 0) return;
    // The shade fills as time runs out: with 60 seconds in all and 15 left, it is 1 - 15 / 60 =
    // 0.75.
    GetImage("Progress")->SetFillAmount(1 - remain / static_cast<float>(m_duration));
    SetText("DurationText", TimeText(remain));
}

void UIBuffSlot::ShowTooltip() {
    if (!m_buff) return;  // it has just ended
    UIManager::Instance().ShowUI<UIBuffTooltip>(
        {.m_buff = m_buff, .m_position = GetButton("Btn_Info")->Owner()->Position()});
}
