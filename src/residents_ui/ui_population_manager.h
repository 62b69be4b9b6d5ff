#pragma once

#include "ui/ui_base.h"

// Who lives on the whale, and who could.
class UIPopulationManager : public UIBase {
public:
    enum class TabType { Character, Npc };

    void SetItems(TabType) {}
};
