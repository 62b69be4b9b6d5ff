#pragma once

#include "ui/ui_component.h"

class UIItemSlot;

// What goes well with something to wear. It is unfolded and folded by the player.
class UICharacterPropRecommend : public UIComponent {
public:
    // The callback is told whether it is unfolded.
    void Setting(int32_t propID, std::function<void(bool open)> callback);

    void OnCreate() override;

private:
    void Unfold(bool open);

    std::vector<Ref<UIItemSlot>> m_slots;
    std::function<void(bool open)> m_callback;
};
