#include "sea/ui_landscape_whale_info_popup.h"

#include "common/lottery_logic.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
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
    constexpr int32_t NamelessText = 102;
    SetText("NameText", UserData::NickName.empty() ? Text(NamelessText) : UserData::NickName);

    constexpr std::string_view Moods[]{"good", "normal", "bad"};
    const auto feelings = TableDataManager::TableOf<DSWhale_Emotion>().Find(
        Moods[static_cast<size_t>(UserData::UserWhaleEmotion->m_status)]);
    LotteryLogic::Weights<std::string> icons;
    for (const DSWhale_Emotion& each : feelings)
        icons.emplace_back(each.Icon, 10000 / static_cast<int32_t>(feelings.size()));
    std::string icon;
    if (LotteryLogic::Choice(icons, icon)) SetIcon("MoodIcon", icon);

    constexpr int32_t SecondLevel = 11, ThirdLevel = 21;
    const int32_t grade = UserData::Level >= ThirdLevel ? 3 : UserData::Level >= SecondLevel ? 2 : 1;
    for (int32_t each = 1; each <= 3; ++each) {
        const Ref node = Owner()->Find("Grade" + std::to_string(each));
        Ref(node->Find("On"))->SetActive(each == grade);
        Ref(node->Find("Off"))->SetActive(each != grade);
    }
}
