#pragma once

#include "hud/ui_garment_slot.h"

// A colour of the whale, or a thing to set upon it (style adornment). It knows what the player has of it.
class UIWhaleSelectableDecoSlot : public UIGarmentSlot {
public:
    void Set(int32_t key, OnKey callback);
    void SetEquipped(bool equipped);  // after Set

    void OnCreate() override;

private:
    OnKey m_callback;
};
