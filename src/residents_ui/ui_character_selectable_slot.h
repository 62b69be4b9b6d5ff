#pragma once

#include "ui/ui_component.h"

struct DSNpc;

// Something in the wardrobe: a thing to wear, a colour, a move, or a helper who can become somebody's friend. It knows
// what the player has of it; what a tap does is for the screen to say.
class UICharacterSelectableSlot : public UIComponent {
public:
    using OnKey = std::function<void(int32_t key)>;

    void Set(int32_t key, OnKey callback, OnKey callbackEquip, OnKey callbackUnEquip);
    void Set(const DSNpc& data, OnKey callback, OnKey callbackEquip, OnKey callbackUnEquip);
    void Tutorial(int32_t key, OnKey callback);  // as if the player had one

    // After each of them: whether it is worn, or whose friend it is. A selected one offers to change that.
    void SetEquipped(bool selecable, bool equipped);
    void SetLinked(bool selecable, bool linked, bool isMe, const std::string& uid);

    void OnCreate() override;

private:
    void ShowCount();
    void SetOwned(bool owned);
    void HideButtons();
    void SetButtonStatus(bool equipped);

    int32_t m_key = 0;
    OnKey m_callback, m_callbackEquip, m_callbackUnEquip;
};
