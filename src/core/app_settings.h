#pragma once

#include "core/mono_singleton.h"

// Stands in every scene and minds the device. When the game loses the focus or ends, it saves what the player has.
class AppSettings : public MonoSingleton<AppSettings> {
public:
    void OnFocus(bool gained) override;
    void OnQuit() override;
};
