#pragma once

#include "shop/ui_film_offer.h"

class UIItemSlot;

// What a nest may hold today, for a film or a pass.
class UINestRewardPopup : public UIFilmOffer {
public:
    struct UIArgument : Argument {
        int32_t m_nestID = 0;
        std::function<void()> m_callback;
    };
    static UIArgument Sample();

    UINestRewardPopup() : UIFilmOffer(Place::PlayGift) {}
    void OnCreate() override;
    void OnShow() override;

    FIELDS_AFTER(UIBase, m_presents)

private:
    void OnEarned() override;
    void OnProbability();
    // What may be inside.
    void ShowPresents(const std::string& group);

    std::function<void()> m_callback;
    std::vector<Ref<UIItemSlot>> m_presents;
};
