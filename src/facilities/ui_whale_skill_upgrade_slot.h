#pragma once

#include "ui/ui_component.h"

struct DSWhale_Status;

// A skill of the whale in the list of all that grows: its level, and what that is good for, and the next one for water.
class UIWhaleSkillUpgradeSlot : public UIComponent {
public:
    void OnCreate() override;
    void Set(const DSWhale_Status& data);
    void OnUpgrade();

    int32_t m_statusID = 0;
};
