#pragma once

#include "ui/message_dialog.h"

// A dialog that waits in the queue of notifications until it is its turn.
class UISystemNotification : public MessageDialog<UIGameNotificationBase> {
public:
    static ArgumentPtr Sample();
};
