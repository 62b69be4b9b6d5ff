#pragma once

#include "core/mono_singleton.h"

// Everybody who walks on the whale, and what the next one costs.
class CharacterManager : public MonoSingleton<CharacterManager> {
public:
    int32_t CharacterUnlockItemID = 0;       // the currency of a new resident
    int32_t DefaultCharacterUnlockCost = 0;  // what the first one costs
    float CharacterUnlockRatio = 0;          // the growth of that cost with each, in percent

    bool IsShow = true;  // whether they are seen

    void OnCreate() override;
};
