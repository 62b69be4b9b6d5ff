#include "ui/ui_basic_notification.h"

#include "core/game_notification_manager.h"
#include "ui/screen_samples.h"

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
    SetActive("Dimmed", false);
    const auto toast = GetArgument<BasicNotificationArgument>();
    GetButton("Btn_Shortcut")->Owner()->SetActive(toast && toast->m_shortcut);
}

void UIBasicNotification::OnShowFinished() {
    CallLater("Hide", m_delay, [this] { Hide(); });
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
