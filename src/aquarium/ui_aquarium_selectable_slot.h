#pragma once

#include "common/big_int.h"
#include "ui/ui_component.h"

// A pet or a decoration of the bowl as a cell of a list (style sunkenItem). What a tap does is for the screen to say.
class UIAquariumSelectableSlot : public UIComponent {
public:
    using OnKey = std::function<void(int32_t key)>;

    // The count stands before that of all that the player has.
    void Set(int32_t key, const BigInt& count, OnKey callback);
    void OnClick();

    void OnCreate() override;

private:
    int32_t m_key = 0;
    OnKey m_callback;
};
