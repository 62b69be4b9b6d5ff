#pragma once

#include "shop/advertisement_manager.h"
#include "ui/ui_base.h"

// The base of screens that give something for a film, or for a pass in its place. Their templates have the buttons
// Btn_Advertisement and Btn_AdvertisementPass, of which one shows.
class UIFilmOffer : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

protected:
    using Place = AdvertisementManager::AdvertisementType;
    explicit UIFilmOffer(Place place) : m_place(place) {}

    // The film was watched, or the pass is spent, and the server knows.
    virtual void OnEarned() = 0;

private:
    void OnAdvertisement();
    void OnAdvertisementPass();
    std::function<void()> Earns();

    Place m_place;
};
