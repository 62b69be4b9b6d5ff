/*
 * Shows the whale's name, a face for its mood and which of three grades its level falls into.
 * OnShow fills in everything, while OnRefresh only looks for a new face. ShowMood keeps the mood
 * it has drawn in m_mood for that comparison.
 */
#include "sea/ui_landscape_whale_info_popup.h"

#include <algorithm>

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
    ShowMood();
    constexpr int32_t Grades = 3, LevelsOfGrade = 10;
    // Rounds up, ten levels to a grade: level 10 gives 19 / 10 = 1, level 11 gives 20 / 10 = 2.
    // The clamp puts level 0 into grade 1 and levels above 30 into grade 3.
    const int32_t grade = std::clamp((UserData::Level + LevelsOfGrade - 1) / LevelsOfGrade, 1, Grades);
    for (int32_t each = 1; each <= Grades; ++each) {
        const Ref node = Owner()->Find("Grade" + std::to_string(each));
        Ref(node->Find("On"))->SetActive(each == grade);
        Ref(node->Find("Off"))->SetActive(each != grade);
    }
}

void UILandscapeWhaleInfoPopup::OnRefresh() {
    // The face is picked by chance, so without the comparison a refresh could change it though the
    // mood is the same.
    if (UserData::IsInit() && UserData::UserWhaleEmotion->m_status != m_mood) ShowMood();
}

// One of the faces for it, by chance.
void UILandscapeWhaleInfoPopup::ShowMood() {
    constexpr std::string_view Moods[]{"good", "normal", "bad"};
    m_mood = UserData::UserWhaleEmotion->m_status;
    // The mood's number is the index, so Moods has to follow the order of WhaleEmotionState.
    const DSWhale_Emotion* feeling = LotteryLogic::AnyOf(RowsOf<DSWhale_Emotion>(Moods[static_cast<size_t>(m_mood)]));
    if (feeling) SetIcon("MoodIcon", feeling->Icon);
}
