#pragma once

#include "ui/ui_component.h"

// What a rider sees over the world: the way off. There while the camera rides on something.
class RideScreen : public UIComponent {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    void OnGetOff();
};
