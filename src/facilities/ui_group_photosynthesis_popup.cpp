/*
 * Fills a film offer with the title, duration and effects of one buff, whose ID comes from the
 * game settings. OnShow keeps the caller's action from the argument, and OnEarned runs it.
 */
#include "facilities/ui_group_photosynthesis_popup.h"

#include "common/tables/aquarium_rows.h"
#include "common/tables/game_setting.h"
#include "data/localization.h"
#include "hud/time_text.h"
#include "player/buff_container.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIGroupPhotosynthesisPopup);

void UIGroupPhotosynthesisPopup::OnCreate() {
    UIFilmOffer::OnCreate();
    AddClickListener<&UIGroupPhotosynthesisPopup::Hide>("Btn_Close");
}

void UIGroupPhotosynthesisPopup::OnShow() {
    UIFilmOffer::OnShow();
    const auto argument = GetArgument<UIArgument>();
    m_callback = argument ? argument->m_callback : nullptr;
    const auto buff = BuffData::Create(GameSetting::Int("GroupPhotosynthesisBuffID"));
    SetText("TitleText", Localization::GetText(buff->Data->Title_));
    SetText("DurationText", TimeText(static_cast<float>(buff->Data->Duration)));
    std::string bonuses;
    // The line break goes before each line but the first, so descriptions A and B give "A\nB" with
    // none at the end.
    for (const std::string& line : buff->Descriptions()) bonuses += (bonuses.empty() ? "" : "\n") + line;
    SetText("BonusText", bonuses);
}

void UIGroupPhotosynthesisPopup::OnEarned() {
    // The action runs first, while the popup is still open.
    if (m_callback) m_callback();
    Hide();
}
