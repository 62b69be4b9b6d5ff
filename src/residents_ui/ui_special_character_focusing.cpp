#include "residents_ui/ui_special_character_focusing.h"

#include "actors/character_manager.h"
#include "actors/special_base_model.h"
#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "net/server_sync_time.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_camera_selector.h"
#include "photographs/ui_screen_shot.h"
#include "player/special_container.h"
#include "player/user_data.h"
#include "residents_ui/ui_special_character_story_popup.h"
#include "residents_ui/ui_special_character_tooltip.h"
#include "scenes/main_controller.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UISpecialCharacterFocusing);

namespace {
constexpr const char* KindButtons[] = {"Mortal", "Immortal"};

std::shared_ptr<UISpecialCharacterFocusing::UIArgument> About(int32_t specialID) {
    const auto argument = std::make_shared<UISpecialCharacterFocusing::UIArgument>();
    argument->m_specialID = specialID;
    return argument;
}

const char* SignOf(std::string_view function) {
    static constexpr std::pair<std::string_view, const char*> Signs[] = {
        {"luxury", "UI/Header/Resources/UI_Main_moneysection_gold"},
        {"lovely", "UI/Header/Resources/UI_Main_moneysection_heart"},
        {"bling", "UI/Header/Resources/UI_Main_moneysection_stone"},
        {"time", "UI/Header/Resources/UI_Main_moneysection_time"},
        {"business", "UI/Header/Resources/UI_Main_moneysection_business"},
    };
    for (const auto& [kind, sign] : Signs)
        if (GameUtil::IsSameWord(function, kind)) return sign;
    return nullptr;
}
}  // namespace

UIBase::ArgumentPtr UISpecialCharacterFocusing::Sample() { return About(6002); }

void UISpecialCharacterFocusing::OnCreate() {
    UIBase::OnCreate();
    using Self = UISpecialCharacterFocusing;
    AddClickListener<&Self::HideTooltips>("Dimmed");
    for (const char* name : KindButtons) AddClickListener(name, "OnTooltip", [this, name] { OnTooltip(name); });
    AddClickListener<&Self::OnFavor>("Btn_Favor");
    AddClickListener<&Self::OnStory>("Btn_Tooltip");
    for (const char* name : {"Btn_Close1", "Btn_Close2"}) AddClickListener<&Self::OnClose>(name);
    AddClickListener("Btn_Info", "SetMode", [this] { SetMode(Mode::Info); });
    AddClickListener("Btn_Camera", "SetMode", [this] { SetMode(Mode::Camera); });
    AddClickListener("Btn_Next", "OnNext", [this] { VisitNeighbour(1); });
    AddClickListener("Btn_Prev", "OnPrev", [this] { VisitNeighbour(-1); });

    for (const SpecialData& visitor : UserData::UserSpecial->GetAll())
        m_specialList.emplace_back(visitor.Key, visitor.m_guid);

    m_selector = GetInChildren<UICameraSelector>(true);
    m_selector->m_finishedTakeShotCallback = [](const std::string&, std::shared_ptr<Texture> picture) {
        UIScreenShot::Open(std::move(picture));
    };
    m_selector->HidesForFilms(*this);
}

void UISpecialCharacterFocusing::OnShow() {
    UIBase::OnShow();
    Set();
}

void UISpecialCharacterFocusing::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(argument);
    SetArgument(std::move(argument));
    Set();
}

void UISpecialCharacterFocusing::OnRefresh() {
    if (m_mode == Mode::Camera) UICameraQuest::ShowWhenDue();
}

void UISpecialCharacterFocusing::Set() {
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    m_specialID = opened->m_specialID;
    SetMode(opened->m_mode);
    SetText("HashTagText", Localization::GetText<DSSpecial_Scenario>(m_specialID, "HashTag_"));
    SetText("SpecialName", Localization::GetText<DSItem>(m_specialID, "Title_"));
    const auto lines = TableDataManager::TableOf<DSSpecial_Feed>().Find(m_specialID);
    const auto today = static_cast<size_t>(Now().OnDevice().Day());
    SetText("DescText", lines.empty() ? "" : Localization::GetText(lines[today % lines.size()].Desc_));
    SetActive("FavorOn", SpecialData::IsFavorite(m_specialID));
    SetKind();
}

void UISpecialCharacterFocusing::SetKind() {
    const auto* visitor = TableDataManager::GetData<DSSpecial>(m_specialID);
    if (!visitor) return;
    const bool stays = visitor->UseExpired == 0;
    GetButton("Immortal")->Owner()->SetActive(stays);
    GetButton("Mortal")->Owner()->SetActive(!stays);
    if (const char* sign = SignOf(visitor->Function)) SetIcon(stays ? "ImmortalIcon" : "MortalIcon", sign);
}

void UISpecialCharacterFocusing::SetMode(Mode mode) {
    m_mode = mode;
    for (const char* name : {"Info", "Menu"}) SetActive(name, mode == Mode::Info);
    SetActive("Camera", mode == Mode::Camera);
    if (mode == Mode::Camera)
        m_selector->OnSelector(UICameraSelector::Mode::Photo, false);
    else
        UIManager::Instance().Hide<UICameraQuest>();
}

void UISpecialCharacterFocusing::OnTooltip(const char* button) {
    auto* tooltip = GetButton(button)->GetInChildren<UISpecialCharacterTooltip>(true);
    tooltip->Owner()->SetActive(true);
    tooltip->Set(m_specialID);
    GetButton("Dimmed")->Owner()->SetActive(true);
}

void UISpecialCharacterFocusing::HideTooltips() {
    GetButton("Dimmed")->Owner()->SetActive(false);
    for (const char* name : KindButtons)
        GetButton(name)->GetInChildren<UISpecialCharacterTooltip>(true)->Owner()->SetActive(false);
}

void UISpecialCharacterFocusing::OnFavor() {
    SpecialData::ToggleFavorite(m_specialID);
    SetActive("FavorOn", SpecialData::IsFavorite(m_specialID));
}

void UISpecialCharacterFocusing::OnStory() {
    Hide();
    const auto story = std::make_shared<UISpecialCharacterStoryPopup::UIArgument>();
    story->m_specialID = m_specialID;
    story->m_callback = [id = m_specialID] { UIManager::Instance().ShowUI<UISpecialCharacterFocusing>(About(id)); };
    UIManager::Instance().ShowUI<UISpecialCharacterStoryPopup>(story);
}

// Round and round, past those for whom there was no room on the island. Whoever came after the screen was made isn't in
// the list: from them it begins.
void UISpecialCharacterFocusing::VisitNeighbour(int step) {
    const auto count = std::ssize(m_specialList);
    auto place =
        std::ranges::find(m_specialList, m_specialID, &std::pair<int32_t, std::string>::first) - m_specialList.begin();
    if (place == count) place = step > 0 ? -1 : 0;
    for (auto left = count; left > 0; --left) {
        place = (place + step + count) % count;
        const std::string& name = m_specialList[static_cast<size_t>(place)].second;
        if (auto* visitor = CharacterManager::Instance().Get<SpecialBaseModel>(name))
            return MainController::Instance()->OnFocusIn(*visitor);
    }
}

bool UISpecialCharacterFocusing::AndroidFunc_GoBack() {
    OnClose();
    return true;
}

void UISpecialCharacterFocusing::OnClose() {
    Hide();
    if (MainController* main = MainController::Instance()) main->OnResetCamera();
}
