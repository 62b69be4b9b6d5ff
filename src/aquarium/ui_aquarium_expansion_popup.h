#pragma once

#include "aquarium/ui_aquarium_bowl_popup.h"

// How much fits into the bowl now and after its next enlargement, which is for sale here.
class UIAquariumExpansionPopup : public UIAquariumBowlPopup {
public:
    struct UIArgument : BowlArgument {
        bool m_showIndicator = false;  // a hand points at the button
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;

protected:
    void OnExpanded() override;
};
