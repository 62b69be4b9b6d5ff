#pragma once

#include "ui/ui_base.h"

// Only the water, from close by.
class UIAquariumRestMode : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void OnClose();
    void OnSound();
};
