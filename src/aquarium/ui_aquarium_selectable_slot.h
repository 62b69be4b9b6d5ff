#pragma once

#include "hud/ui_garment_slot.h"

// A pet or a decoration of the bowl (style sunkenItem).
class UIAquariumSelectableSlot : public UIGarmentSlot {
public:
    // The count stands before that of all that the player has.
    void Set(int32_t key, const BigInt& count, OnKey callback);

    void OnCreate() override;

private:
    OnKey m_callback;
};
