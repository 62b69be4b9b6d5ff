/*
 * Shows the film button or the pass button, depending on whether the player holds a pass, and
 * gives the advertisement manager the same earning callback for either.
 */
#include "shop/ui_film_offer.h"

#include "player/item_container.h"

void UIFilmOffer::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIFilmOffer::OnAdvertisement>("Btn_Advertisement");
    AddClickListener<&UIFilmOffer::OnAdvertisementPass>("Btn_AdvertisementPass");
}

void UIFilmOffer::OnShow() {
    UIBase::OnShow();
    // Qualified with its class, so a derived screen's own OnRefresh isn't run from here.
    UIFilmOffer::OnRefresh();
}

void UIFilmOffer::OnRefresh() {
    const bool hasPass = UserData::UserInventory->HasPass();
    GetButton("Btn_Advertisement")->Owner()->SetActive(!hasPass);
    GetButton("Btn_AdvertisementPass")->Owner()->SetActive(hasPass);
}

void UIFilmOffer::OnAdvertisement() { AdvertisementManager::Instance().Watch(m_place, Earns()); }
void UIFilmOffer::OnAdvertisementPass() { AdvertisementManager::Instance().SpendPass(m_place, Earns()); }

std::function<void()> UIFilmOffer::Earns() { return WhileThere(this, &UIFilmOffer::OnEarned); }
