#pragma once

#include "photographs/ui_close_look.h"

// Somebody who only passes by, near by: the guest is the picture, and a strip below tells who it is.
class UITravelerFocusing : public UICloseLook {
public:
    struct UIArgument : UICloseLook::UIArgument {
        std::string m_travelerID;  // its row of the table Traveler
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void Hide() override;  // and the look at them, also when they leave
    void OnClose() override { Hide(); }

private:
    void Set() override;
    void ShowTooltip(bool shown);
};
