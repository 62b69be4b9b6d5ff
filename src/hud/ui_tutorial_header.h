#pragma once

#include "hud/ui_cost_director.h"

// The counters of the island's header, while rewards fly to them in the tutorial.
class UITutorialHeader : public UIBase {
public:
    Ref<UICostDirector> m_costDirector;
    FIELDS_AFTER(UIBase, m_costDirector)
};
