#pragma once

#include "ui/ui_component.h"

// A row of the pantry. Rows are used again for other jars when they leave the window, so Set writes all of it.
class PantryJar : public UIComponent {
public:
    static constexpr uint8_t MaxSpoons = 8;

    void Set(int32_t itemID, uint8_t spoons, std::function<void()> onFill);
};
