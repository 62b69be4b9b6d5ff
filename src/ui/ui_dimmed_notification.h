#pragma once

#include "ui/ui_game_notification_base.h"

// A toast over a dimmed screen, which the player can't pass over.
class UIDimmedNotification : public UIGameNotificationBase {
public:
    static ArgumentPtr Sample();

    void OnShowFinished() override;
    void Hide() override;
    FIELDS_AFTER(UIGameNotificationBase, m_delay)

private:
    float m_delay = 3;
};
