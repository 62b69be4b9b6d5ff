#pragma once

#include "ui/ui_base.h"

// What a rider sees over the world: the way off. There while the camera rides on something.
class UIRide : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnLateFrame() override;

private:
    void OnGetOff();

    bool m_rides = false;
};
