#include "ui/ui_basic_notification.h"

#include "engine/time.h"
#include "ui/game_doors.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIBasicNotification);

UIBase::ArgumentPtr UIBasicNotification::Sample() {
    return std::make_shared<BasicNotificationArgument>("", [] {});
}

void UIBasicNotification::OnCreate() {
    UIGameNotificationBase::OnCreate();
    AddClickListener<&UIBasicNotification::Hide>("Btn_Skip");
    AddClickListener<&UIBasicNotification::OnShortCut>("Btn_Shortcut");
}

void UIBasicNotification::OnShow() {
    UIGameNotificationBase::OnShow();
    m_shownSince = Time::Running();
    SetActive("Dimmed", false);
    const auto toast = GetArgument<BasicNotificationArgument>();
    GetButton("Btn_Shortcut")->Owner()->SetActive(toast && toast->m_shortcut);
}

void UIBasicNotification::OnShowFinished() {
    CallLater("Hide", m_delay, [this] { Hide(); });
}

bool UIBasicNotification::StaysWith(const std::string& nextText) {
    constexpr double LeastSeconds = 1;
    const auto toast = GetArgument<BasicNotificationArgument>();
    const bool isSame = toast && toast->m_toastMsg == nextText;
    const double seen = Time::Running() - m_shownSince;
    if (IsClosing()) return false;
    CancelCall("Hide");
    CallLater("Hide", isSame ? m_delay : float(std::max(LeastSeconds - seen, 0.0)), [this] { Hide(); });
    return isSame;
}

// It lies over the strip below the counters, which steps back meanwhile.
void UIBasicNotification::OnLateFrame() {
    const UIManager& screens = UIManager::Instance();
    if (screens.IsShowUI("UIHeader") && !screens.IsShowUI(eCanvasType::Popup))
        SetActive("Dimmed", GameDoors::Instance().IsTrackerOpen());
}

void UIBasicNotification::Hide() { HideAndTell(); }

void UIBasicNotification::OnShortCut() {
    if (const auto toast = GetArgument<BasicNotificationArgument>(); toast && toast->m_shortcut) toast->m_shortcut();
    Hide();
}

bool UIBasicNotification::AndroidFunc_GoBack() {
    Hide();
    return true;
}
