#include "ui/ui_game_notification_base.h"

void UIGameNotificationBase::OnShow() {
    UIBase::OnShow();
    const auto message = GetArgument<UIArgument>();
    if (!message) return;
    if (m_textList.HasComponent("Title")) SetText("Title", message->m_title);
    if (m_textList.HasComponent("ToastMsg")) SetText("ToastMsg", message->m_toastMsg);
}
