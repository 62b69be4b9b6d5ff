#pragma once

#include "player/buff_container.h"
#include "ui/ui_component.h"

class CountdownTimer;

// A bonus that runs: a shade closes over its picture until it ends. A tap tells what it does.
class UIBuffSlot : public UIComponent {
public:
    void Set(BuffData& buff);

    void OnCreate() override;

private:
    void UpdateTimer(float remain);
    void ShowTooltip();

    Ref<CountdownTimer> m_timer;
    uint64_t m_duration = 0;  // seconds that the shade takes to close
    Ref<BuffData> m_buff;
};
