#pragma once

#include "ui/ui_base.h"

// The whale: its name, how it feels, and how far it has grown.
class UILandscapeWhaleInfoPopup : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
};
