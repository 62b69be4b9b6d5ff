#pragma once

#include "shop/ui_film_offer.h"

// Offers a sunbath for everybody, for a film or a pass, and says what it brings.
class UIGroupPhotosynthesisPopup : public UIFilmOffer {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // begins it
    };
    UIGroupPhotosynthesisPopup() : UIFilmOffer(Place::Photosynthesis) {}

    void OnCreate() override;
    void OnShow() override;

private:
    void OnEarned() override;

    std::function<void()> m_callback;
};
