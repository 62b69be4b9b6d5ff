#pragma once

#include "ui/ui_component.h"

struct DSWhale_Status;

// A skill of the whale in the list of all that grows: its level, and what that is good for. It can't be raised yet.
class UIWhaleSkillUpgradeSlot : public UIComponent {
public:
    void Set(const DSWhale_Status& data);

    int32_t m_statusID = 0;
};
