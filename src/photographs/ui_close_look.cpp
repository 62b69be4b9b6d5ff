/*
 * Gives screens about one character their two faces: SetMode switches between the menu and the
 * camera panel, and keeps the world camera's photographing state in step. Showing and refreshing
 * with an argument both go through Open, which lets the derived screen fill itself in by Set
 * before the mode is chosen; without a UIArgument it does nothing. A finished picture goes
 * straight to UIScreenShot.
 */
#include "photographs/ui_close_look.h"

#include "core/camera_manager.h"
#include "core/island.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_camera_selector.h"
#include "photographs/ui_screen_shot.h"
#include "ui/button_scale.h"
#include "ui/ui_manager.h"

void UICloseLook::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Btn_Close1", "Btn_Close2"}) AddClickListener<&UICloseLook::OnClose>(name);
    AddWayOn("Btn_Info", {"SetMode", this, [this] { SetMode(Mode::Info); }});
    AddWayOn("Btn_Camera", {"SetMode", this, [this] { SetMode(Mode::Camera); }});
    m_selector = GetInChildren<UICameraSelector>(true);
    m_selector->m_finishedTakeShotCallback = [this](const std::string&, std::shared_ptr<Texture> picture) {
        CompletedTakeShot(std::move(picture));
    };
    m_selector->HidesForFilms(*this);
}

void UICloseLook::OnShow() {
    UIBase::OnShow();
    Open(true);
}

void UICloseLook::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(std::move(argument));
    Open(false);
}

void UICloseLook::OnRefresh() {
    if (m_mode == Mode::Camera) m_selector->AskForPortrait();
}

void UICloseLook::Open(bool /*first*/) {
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    Set();
    SetMode(opened->m_mode);
}

void UICloseLook::SetMode(Mode mode) {
    if (mode != m_mode) ButtonScale::ForgetAllCallbacks();  // of two quick taps, the first counts
    m_mode = mode;
    SetActive("Menu", mode == Mode::Info);
    SetActive("Camera", mode == Mode::Camera);
    CameraManager::Instance().m_worldCamera->OnPhotographing(mode == Mode::Camera);
    // OnSelector brings up the quest panel itself when it is due, so only the way back to the menu
    // has to hide it here.
    if (mode == Mode::Camera)
        m_selector->OnSelector(UICameraSelector::Mode::Photo, false);
    else
        UIManager::Instance().Hide<UICameraQuest>();
}

void UICloseLook::CompletedTakeShot(std::shared_ptr<Texture> picture) { UIScreenShot::Open(std::move(picture)); }

void UICloseLook::OnClose() {
    Hide();
    // The island may be gone by now, and then there is no camera to reset.
    if (Island* island = Island::Instance()) island->OnResetCamera();
}
