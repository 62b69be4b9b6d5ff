#pragma once

#include "ui/ui_component.h"

// A package that can be won, with its picture and name (style packageIcon). What was won is ticked off.
class UIPackageIconSlot : public UIComponent {
public:
    void Set(int32_t packageID, bool won);
};
