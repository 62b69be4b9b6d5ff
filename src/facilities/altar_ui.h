#pragma once

#include "bubbles/world_widget.h"

// Over the altar a drop fills with life-giving water. When it is full, it waits for a tap.
class AltarUI : public WorldWidget {
public:
    static AltarUI* Get();  // null where nothing can float
    void Active(SceneObject* target);
    void OnUpdate(float dt);
    void OnCreate() override;

private:
    void GainLifeGivingWater();

    int32_t m_lifeGivingWaterGainTime = 0;  // seconds
};
