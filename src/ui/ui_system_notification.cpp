/*
 * Supplies an example argument for the dialog: an item, an amount and an action that does nothing.
 */
#include "ui/ui_system_notification.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UISystemNotification);

UIBase::ArgumentPtr UISystemNotification::Sample() {
    const auto question = std::make_shared<SystemNotificationArgument>();
    question->m_requiredItemID = 2;
    question->m_requiredItemValue = 12'300;
    question->m_notenough = [] {};
    return question;
}
