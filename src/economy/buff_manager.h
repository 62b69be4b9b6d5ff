#pragma once

#include "core/mono_singleton.h"

// Ends buffs when their time has come, and plays their effects until then. Each scene in which time passes has its own.
class BuffManager : public MonoSingleton<BuffManager> {
public:
    // At the start of the scene, after buffs were added, and by itself at the end of the next one.
    void Refresh();

    void OnPause(bool asleep) override;
};
