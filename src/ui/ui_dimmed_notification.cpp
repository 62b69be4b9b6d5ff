#include "ui/ui_dimmed_notification.h"

#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIDimmedNotification);

UIBase::ArgumentPtr UIDimmedNotification::Sample() { return std::make_shared<DimmedNotificationArgument>(); }

void UIDimmedNotification::OnShowFinished() {
    CallLater("Hide", m_delay, [this] { Hide(); });
}

void UIDimmedNotification::Hide() { HideAndTell(); }
