#pragma once

#include "ui/ui_game_notification_base.h"

// A toast over a dimmed screen. Whoever goes on meanwhile takes it away: it isn't about what comes next.
class UIDimmedNotification : public UIGameNotificationBase {
public:
    static ArgumentPtr Sample();

    void OnShowFinished() override;
    void OnLateFrame() override;
    void Hide() override;
    FIELDS_AFTER(UIGameNotificationBase, m_delay)

private:
    float m_delay = 3;
};
