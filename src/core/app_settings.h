#pragma once

#include "core/mono_singleton.h"

// Stands in every scene and minds the device. When the game loses the focus or ends, it saves what the player has. And
// when one part of that is saved, all of it is: a reward that was taken and the gold that it brought belong together.
class AppSettings : public MonoSingleton<AppSettings> {
public:
    void OnLateFrame() override;
    void OnFocus(bool gained) override;
    void OnQuit() override;
};
