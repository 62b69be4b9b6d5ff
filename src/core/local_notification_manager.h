#pragma once

#include "core/mono_singleton.h"

// The reminders that the device shows while the game is away.
class LocalNotificationManager : public MonoSingletonDontDestroy<LocalNotificationManager> {
public:
    // Makes the game known to the device's notifications.
    void Init() {}
};
