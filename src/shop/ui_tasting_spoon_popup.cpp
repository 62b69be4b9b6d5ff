/*
 * Offers the contents of a full spoon, as gold for the luxury kind and as hearts for the other.
 * OnShow takes the kind and the callback from the argument, works out the amount and sets up
 * texts, model and visitor to match. OnEarned then hands that same amount to the callback and
 * closes the popup.
 */
#include "shop/ui_tasting_spoon_popup.h"

#include "common/game_util.h"
#include "data/localization.h"
#include "economy/facilities_logic.h"
#include "engine/scene_object.h"
#include "player/capability_rebuild.h"
#include "ui/model_stage.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UITastingSpoonPopup);

void UITastingSpoonPopup::OnCreate() {
    UIFilmOffer::OnCreate();
    AddClickListener<&UITastingSpoonPopup::Hide>("Btn_Close");
}

void UITastingSpoonPopup::OnShow() {
    UIFilmOffer::OnShow();
    const auto argument = GetArgument<UIArgument>();
    // Without an argument the popup keeps its earlier texts, amount and callback.
    if (!argument) return;
    const bool isLuxury = argument->m_type == TastingSpoonModel::Type::Luxury;
    m_callback = argument->m_callback;
    // Worked out once per opening and kept, so the player receives the number they were shown even
    // if their income changes while the film runs.
    m_value = isLuxury ? FacilitiesLogic::FountainReward("TastingSpoonLuxuryValue",
                                                         UserData::NormalizedRegenPerGoldNotContainBuff())
                       : FacilitiesLogic::FountainReward("TastingSpoonLovelyValue",
                                                         UserData::NormalizedRegenPerHeartNotContainBuff());
    constexpr int32_t LuxuryText = 2701, LoveText = 2702, BaronText = 2703, CousinText = 2704;
    SetText("PopupTitleText", Text(isLuxury ? LuxuryText : LoveText));
    SetText("PopupDescText", Text(isLuxury ? BaronText : CousinText));
    SetText(isLuxury ? "GoldText" : "HeartText", GameUtil::BigInteger::GetUnit(m_value));
    SetActive("Gold", isLuxury);
    SetActive("Heart", !isLuxury);
    const char* kind = isLuxury ? "Luxury" : "Lovely";
    const Ref stage = GetImage(isLuxury ? "Gold" : "Heart")->Owner()->GetInChildren<ModelStage>();
    stage->Show(fmt::format("Prefab/TastingSpoon/{}", kind));
    // The offers of the visitors look when they are switched on whether they can be had.
    for (const char* each : {"Luxury", "Lovely"}) Owner()->Need(each).SetActive(false);
    // Both visitors were switched off first, so this one is switched on afresh at each opening and
    // looks again at whether it can be had.
    Owner()->Need(kind).SetActive(true);
}

void UITastingSpoonPopup::OnEarned() {
    // The callback is taken out before it is called, so a second OnEarned for the same opening
    // gives nothing more.
    if (const auto callback = std::exchange(m_callback, {})) callback(m_value);
    Hide();
}
