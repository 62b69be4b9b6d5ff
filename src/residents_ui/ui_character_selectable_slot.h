#pragma once

#include "hud/ui_garment_slot.h"

struct DSNpc;

// Something in the wardrobe: a thing to wear, a colour, a move, or a helper who can become somebody's friend. It knows
// what the player has of it.
class UICharacterSelectableSlot : public UIGarmentSlot {
public:
    void Set(int32_t key, OnKey callback, OnKey callbackEquip, OnKey callbackUnEquip);
    void Set(const DSNpc& data, OnKey callback, OnKey callbackEquip, OnKey callbackUnEquip);
    void Tutorial(int32_t key, OnKey callback);  // as if the player had one

    // After each of them: whether it is worn, or whose friend it is. A selected one offers to change that.
    void SetEquipped(bool selecable, bool equipped);
    void SetLinked(bool selecable, bool linked, bool isMe, const std::string& uid);

    void OnCreate() override;

private:
    void ShowCount();
    void HideButtons();
    void SetButtonStatus(bool equipped);

    OnKey m_callback, m_callbackEquip, m_callbackUnEquip;
};
