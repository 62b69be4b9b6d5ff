#pragma once

#include "ui/ui_component.h"

class UIBuffSlot;

// The bonuses that run now, side by side under the counters.
class UIBuffComponent : public UIComponent {
public:
    void Refresh();

    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_buffSlot)

private:
    Ref<UIBuffSlot> m_buffSlot;  // the others are copies of it; it doesn't show itself
    std::vector<Ref<UIBuffSlot>> m_slots;
};
