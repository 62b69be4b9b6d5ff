#pragma once

#include "ui/ui_component.h"

struct DSSpecial;

// What a special visitor is good for, and how long they still stay.
class UISpecialCharacterTooltip : public UIComponent {
public:
    void Set(int32_t specialID);
    // The picture of the same; empty when there is none.
    static std::string SignOf(const DSSpecial& visitor);
};
