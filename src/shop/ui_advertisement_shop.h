#pragma once

#include "ui/ui_base.h"

// The little cinema counter, which sells for the reels that films bring.
class UIAdvertisementShop : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
};
