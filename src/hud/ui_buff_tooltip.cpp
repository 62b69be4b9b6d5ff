/*
 * Shows a buff's name, text, icon and remaining time in a popup at a given place. Show positions
 * the popup, then fills it and starts a timer that closes the screen when the buff ends.
 */
#include "hud/ui_buff_tooltip.h"

#include "common/tables/aquarium_rows.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "engine/interface/rect.h"
#include "hud/time_text.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIBuffTooltip);

UIBuffTooltip::UIArgument UIBuffTooltip::Sample() {
    if (!UserData::UserBuff->Has(1)) UserData::UserBuff->Add(1);
    return {.m_buff = UserData::UserBuff->Get(1), .m_position = {500, 1600, 0}};
}

void UIBuffTooltip::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIBuffTooltip::Hide>("Dimmed");
    m_popup = Owner()->Find("Popup");
    m_timer = Get<CountdownTimer>();
}

void UIBuffTooltip::Show() {
    UIBase::Show();
    const auto about = GetArgument<UIArgument>();
    if (!about || !about->m_buff) return;
    PutAt(about->m_position);
    Set(*about->m_buff);
}

// The tip touches the slot. The words move aside, as far as the rim of the picture asks for.
void UIBuffTooltip::PutAt(const glm::vec3& position) {
    constexpr float ToRim = 24;
    m_popup->SetPosition(position);
    Rect& words = m_popup->Need("Words").Need<Rect>();
    // How far the words may stray from the middle. With a screen 1080 wide and words 600 wide it
    // is 240 - 24 = 216, so a popup at x 300 shifts them by 216 - 300 = -84. Words too wide for
    // the screen get 0 and are centred.
    const float room = std::max(0.0f, (Need<Rect>().Size().x - words.Size().x) / 2 - ToRim);
    const float at = m_popup->LocalPosition().x;
    words.SetAnchoredPosition({std::clamp(at, -room, room) - at, words.AnchoredPosition().y});
}

void UIBuffTooltip::Set(const BuffData& buff) {
    SetText("BuffNameText", Localization::GetText(buff.Data->Title_));
    SetText("BuffDescText", Localization::GetText(buff.Data->Desc_));
    SetIcon("Icon", buff.Data->Icon);
    m_timer->Setup(
        buff.m_endTime, [this](float remain) { SetText("DurationText", TimeText(remain)); }, [this] { Hide(); });
    m_timer->StartTimer();
}
