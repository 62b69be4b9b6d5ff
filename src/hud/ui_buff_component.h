#pragma once

#include "ui/ui_component.h"

// The bonuses that run now, side by side under the counters.
class UIBuffComponent : public UIComponent {
public:
    void Refresh() {}
};
