/*
 * Fills whichever of its two labels the template has, and calls the sender's callback on hiding.
 */
#include "ui/ui_game_notification_base.h"

#include "ui/game_notification_manager.h"

void UIGameNotificationBase::OnShow() {
    UIBase::OnShow();
    const auto message = GetArgument<UIArgument>();
    if (!message) return;
    if (m_textList.HasComponent("Title")) SetText("Title", message->m_title);
    if (m_textList.HasComponent("ToastMsg")) SetText("ToastMsg", message->m_toastMsg);
}

void UIGameNotificationBase::HideAndTell() {
    // Asked before UIBase::Hide starts the closing; a second call while it closes tells nobody
    // again.
    const bool isSeen = IsShow() && !IsClosing();
    UIBase::Hide();
    CancelCall("Hide");
    const auto message = GetArgument<NotificationArgument>();
    if (isSeen && message && message->m_resultCallback) message->m_resultCallback();
}
