#pragma once

#include "shop/ui_film_offer.h"

// Offers what the island made while nobody touched the game: as it is, or several times that for a video or a pass.
class UIOfflinePopup : public UIFilmOffer {
public:
    struct UIArgument : Argument {
        std::function<void(bool advertisement)> m_callback;
    };

    UIOfflinePopup() : UIFilmOffer(Place::Offline) {}
    void OnCreate() override;
    void OnShow() override;

private:
    void ShowAmounts();
    void OnNoAdvertisement() { Take(false); }
    void OnEarned() override { Take(true); }
    void Take(bool advertisement);

    std::function<void(bool)> m_callback;
};
