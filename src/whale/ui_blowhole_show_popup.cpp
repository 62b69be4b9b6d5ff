/*
 * Shows what a fountain show would bring, on top of the common film offer, and runs the opener's
 * callback once the offer is earned.
 */
#include "whale/ui_blowhole_show_popup.h"

#include "common/game_util.h"
#include "economy/facilities_logic.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIBlowholeShowPopup);

void UIBlowholeShowPopup::OnCreate() {
    UIFilmOffer::OnCreate();
    AddClickListener<&UIBlowholeShowPopup::Hide>("Btn_Close");
}

void UIBlowholeShowPopup::OnShow() {
    UIFilmOffer::OnShow();
    const auto argument = GetArgument<UIArgument>();
    // Opened without an argument, it drops the callback of the last time, and OnEarned then only
    // hides.
    m_callback = argument ? argument->m_callback : nullptr;
}

void UIBlowholeShowPopup::OnRefresh() {
    UIFilmOffer::OnRefresh();
    const auto [gold, hearts] = FacilitiesLogic::GetFountainRewards();
    SetText("GoldText", GameUtil::BigInteger::GetUnit(gold));
    SetText("HeartText", GameUtil::BigInteger::GetUnit(hearts));
}

void UIBlowholeShowPopup::OnEarned() {
    if (m_callback) m_callback();
    Hide();
}
