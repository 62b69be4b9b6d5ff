#pragma once

#include "ui/ui_base.h"

// Only the water, from close by.
class UIAquariumRestMode : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    bool AndroidFunc_GoBack() override;

private:
    void OnClose();
    void OnSound();
};
