#include "sea/ui_landscape_whale_info_popup.h"

#include "common/lottery_logic.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "hud/whale_name.h"
#include "player/user_data.h"
#include "player/whale_emotion.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UILandscapeWhaleInfoPopup);

void UILandscapeWhaleInfoPopup::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Dimmed", "Btn_Close"}) AddClickListener<&UILandscapeWhaleInfoPopup::Hide>(name);
}

void UILandscapeWhaleInfoPopup::OnShow() {
    UIBase::OnShow();
    if (!UserData::IsInit()) return;
    SetText("NameText", WhaleName());

    constexpr std::string_view Moods[]{"good", "normal", "bad"};
    const DSWhale_Emotion* feeling =
        LotteryLogic::AnyOf(RowsOf<DSWhale_Emotion>(Moods[static_cast<size_t>(UserData::UserWhaleEmotion->m_status)]));
    if (feeling) SetIcon("MoodIcon", feeling->Icon);

    constexpr int32_t Bodies = 3;  // that it has in its life
    const auto* level = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    const int32_t body = level ? level->VisualChangeAnimation : 0;
    for (int32_t each = 0; each < Bodies; ++each) {
        const Ref node = Owner()->Find("Grade" + std::to_string(each + 1));
        Ref(node->Find("On"))->SetActive(each == body);
        Ref(node->Find("Off"))->SetActive(each != body);
    }
}
