#pragma once

#include "ui/ui_base.h"

// Offers what the island made while nobody touched the game: as it is, or several times that for a video or a pass.
class UIOfflinePopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void(bool advertisement)> m_callback;
    };

    void OnCreate() override;
    void OnShow() override;

private:
    void ShowAmounts();
    void OnNoAdvertisement() { Take(false); }
    void OnAdvertisement();
    void OnAdvertisementPass();
    void Take(bool advertisement);

    std::function<void(bool)> m_callback;
};
