#pragma once

#include "ui/ui_base.h"

// Offers a fountain show, for a video or a pass, and says what it brings.
class UIBlowholeShowPopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // begins the show
    };

    void OnCreate() override;
    void OnShow() override;

private:
    void OnAdvertisement();
    void OnAdvertisementPass();
    void Begin();

    std::function<void()> m_callback;
};
