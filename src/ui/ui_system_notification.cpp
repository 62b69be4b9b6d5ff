#include "ui/ui_system_notification.h"
#include "core/game_notification_manager.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UISystemNotification);

UIBase::ArgumentPtr UISystemNotification::Sample() { return std::make_shared<SystemNotificationArgument>(); }
