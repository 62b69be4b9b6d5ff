#pragma once

#include "ui/ui_base.h"

class WhaleSkin;

// Another colour for the whale, out at sea.
class UIWhaleSkinChange : public UIBase {
public:
    struct UIArgument : Argument {
        WhaleSkin* m_skin = nullptr;
        std::function<void()> m_callback;  // once it has closed
    };

    void OnEquipColor(int32_t key);  // the worn one comes off
    void OnUnEquipColor(int32_t key);
};
