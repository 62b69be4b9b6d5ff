#pragma once

#include "ui/copied_rows.h"
#include "ui/ui_component.h"

class UIBuffSlot;

// The bonuses that run now, side by side under the counters.
class UIBuffComponent : public UIComponent {
public:
    void Refresh();

    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_buffSlot)

private:
    Ref<UIBuffSlot> m_buffSlot;  // of which all are copies
    CopiedRows<UIBuffSlot> m_slots;
};
