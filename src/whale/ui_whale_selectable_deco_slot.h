#pragma once

#include "ui/ui_component.h"

// A colour of the whale, or a thing to set upon it, as a cell of a list. It knows what the player has of it; what a tap
// does is for the screen to say.
class UIWhaleSelectableDecoSlot : public UIComponent {
public:
    using OnKey = std::function<void(int32_t key)>;

    void Set(int32_t key, OnKey callback);
    void SetEquipped(bool equipped);  // after Set

    void OnCreate() override;

private:
    void SetOwned(bool owned);

    int32_t m_key = 0;
    OnKey m_callback;
};
