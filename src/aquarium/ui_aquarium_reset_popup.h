#pragma once

#include "aquarium/ui_aquarium_bowl_popup.h"

// Asks whether everything shall come out of the bowl.
class UIAquariumResetPopup : public UIAquariumBowlPopup {
public:
    using UIArgument = BowlArgument;
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

private:
    void OnAquariumReset();
};
