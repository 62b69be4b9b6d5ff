#pragma once

#include "shop/ui_film_offer.h"

// Offers a fountain show, for a video or a pass, and says what it brings.
class UIBlowholeShowPopup : public UIFilmOffer {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // begins the show
    };

    UIBlowholeShowPopup() : UIFilmOffer(Place::FountainShow) {}
    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

private:
    void OnEarned() override;

    std::function<void()> m_callback;
};
