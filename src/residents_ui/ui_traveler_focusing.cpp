#include "residents_ui/ui_traveler_focusing.h"

#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_camera_selector.h"
#include "photographs/ui_screen_shot.h"
#include "scenes/main_controller.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UITravelerFocusing);

UIBase::ArgumentPtr UITravelerFocusing::Sample() {
    const auto argument = std::make_shared<UIArgument>();
    argument->m_travelerID = "SwimmerFolk";
    return argument;
}

void UITravelerFocusing::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Btn_Close1", "Btn_Close2"}) AddClickListener<&UITravelerFocusing::Hide>(name);
    AddClickListener("Dimmed", "ShowTooltip", [this] { ShowTooltip(false); });
    AddClickListener("Btn_Tooltip", "ShowTooltip",
                     [this] { ShowTooltip(!m_imageList["GuidePopup"]->Owner()->IsActiveSelf()); });
    AddClickListener("Btn_Info", "SetMode", [this] { SetMode(Mode::Info); });
    AddClickListener("Btn_Camera", "SetMode", [this] { SetMode(Mode::Camera); });

    m_selector = GetInChildren<UICameraSelector>(true);
    m_selector->m_finishedTakeShotCallback = [](const std::string&, std::shared_ptr<Texture> picture) {
        UIScreenShot::Open(std::move(picture));
    };
    m_selector->HidesForFilms(*this);
}

void UITravelerFocusing::OnShow() {
    UIBase::OnShow();
    ShowTooltip(false);
    Set();
}

void UITravelerFocusing::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(argument);
    SetArgument(std::move(argument));
    Set();
}

void UITravelerFocusing::OnRefresh() {
    if (m_mode == Mode::Camera) UICameraQuest::ShowWhenDue();
}

void UITravelerFocusing::Set() {
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    SetMode(opened->m_mode);
    const auto* row = TableDataManager::GetData<DSTraveler>(opened->m_travelerID);
    if (!row) return;
    SetText("TravelerName", Localization::GetText(row->Title_));
    SetText("DescText", Localization::GetText(row->Desc_));
    SetText("TooltipText", Localization::GetText(row->Tooltip_));
}

void UITravelerFocusing::SetMode(Mode mode) {
    m_mode = mode;
    SetActive("Menu", mode == Mode::Info);
    SetActive("Camera", mode == Mode::Camera);
    if (mode == Mode::Info) {
        UIManager::Instance().Hide<UICameraQuest>();
    } else {
        m_selector->OnSelector(UICameraSelector::Mode::Photo, false);
        UICameraQuest::ShowWhenDue();
    }
}

void UITravelerFocusing::ShowTooltip(bool shown) {
    for (const char* name : {"GuidePopup", "Dimmed"}) SetActive(name, shown);
}

void UITravelerFocusing::Hide() {
    UIBase::Hide();
    if (MainController* main = MainController::Instance()) main->OnResetCamera();
}

bool UITravelerFocusing::AndroidFunc_GoBack() {
    Hide();
    return true;
}
