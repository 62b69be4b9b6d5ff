#pragma once

#include "common/big_int.h"
#include "ui/ui_component.h"

// Something that the player has, or would like to have, as a cell of a list (style garment). What a tap does is for the
// screen to say.
class UIGarmentSlot : public UIComponent {
public:
    using OnKey = std::function<void(int32_t key)>;

protected:
    void TellOf(std::string_view button, const OnKey& callback);  // a member: what it holds when the button is tapped
    void ShowItem(int32_t key);
    void SetOwned(bool owned);                              // or else it is pale, and has a price or a lock
    void ShowShare(const BigInt& left, const BigInt& all);  // of those that the player has

    int32_t m_key = 0;
};
