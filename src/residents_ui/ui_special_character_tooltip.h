#pragma once

#include "ui/ui_component.h"

// What a special visitor is good for, and how long they still stay.
class UISpecialCharacterTooltip : public UIComponent {
public:
    void Set(int32_t specialID);
};
