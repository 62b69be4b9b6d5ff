#pragma once

#include "core/i_update.h"
#include "engine/component.h"
#include "engine/reflect.h"

class FloatingUI;

// The clock on the island. It rings while there is idle time to be paid for, under a bubble that leads to the pay.
class OfflineModelIndicator : public Component, public IUpdate {
public:
    void OnCreate() override;
    void OnUpdate(float dt) override;

    void OnRewards();  // the bubble was tapped
    void OnRewards(bool advertisement);

    FIELDS(m_indicator)

private:
    void Ring(bool rings);

    Ref<SceneObject> m_indicator;  // is there while it rings
    Ref<SceneObject> m_uiTarget;   // where the bubble stands
    Ref<FloatingUI> m_floatingUI;
};
