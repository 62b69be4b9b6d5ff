#pragma once

#include "ui/ui_component.h"

struct DSGuide_Setting;

// A line on a page of a guide, with its icon.
class UITutorialGuideSlot : public UIComponent {
public:
    void Set(const DSGuide_Setting& row);
};
