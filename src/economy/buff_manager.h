#pragma once

#include "core/mono_singleton.h"

// Ends buffs when their time has come, and plays their effects until then. Lives in the main scene.
class BuffManager : public MonoSingleton<BuffManager> {
public:
    // After buffs were added, and by itself at the end of the next one.
    void Refresh();

    void OnPause(bool asleep) override;
};
