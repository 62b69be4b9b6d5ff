#pragma once

#include "sea/feeding_popup.h"

// A dish that the player has chosen for the whale.
class UIWhaleFeedingFoodPreviewPopup : public FeedingPopup {
public:
    struct UIArgument : Argument {
        int32_t m_foodID = 0;
    };
    static UIArgument Sample();
    void OnShow() override;

private:
    void OnShortcut() override;
};
