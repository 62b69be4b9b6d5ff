#pragma once

#include "shop/tasting_spoon_model.h"
#include "shop/ui_film_offer.h"

// What a full spoon holds, for a film or a pass. Below it stands the visitor who would bring more of it every day.
class UITastingSpoonPopup : public UIFilmOffer {
public:
    struct UIArgument : Argument {
        TastingSpoonModel::Type m_type = TastingSpoonModel::Type::Luxury;
        std::function<void(const BigInt& value)> m_callback;  // gives it
    };

    UITastingSpoonPopup() : UIFilmOffer(Place::TastingSpoon) {}
    void OnCreate() override;
    void OnShow() override;

private:
    void OnEarned() override;

    std::function<void(const BigInt& value)> m_callback;
    BigInt m_value;
};
