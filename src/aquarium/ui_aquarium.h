#pragma once

#include "ui/ui_base.h"

// Below the bowl: what can be done for it, and the way home.
class UIAquarium : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

    void OnClose();
    void OnLook();
    void OnCamera();

private:
    void ShowName();
    void OnInfo();
    void OnTest();
    void OnFieldProp();
    void OnAquaPet();
    void OnSound();
};
