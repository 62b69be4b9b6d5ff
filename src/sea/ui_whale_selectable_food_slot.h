#pragma once

#include "ui/ui_component.h"

// A dish that the whale could get. One that it has asked for is marked.
class UIWhaleSelectableFoodSlot : public UIComponent {
public:
    void Set(int32_t key, std::function<void(int32_t key)> callback);
};
