/*
 * Asks before a bowl is emptied, showing how many decorations and pets are in it out of the room
 * for them. The emptying itself is Clear of the base class.
 */
#include "aquarium/ui_aquarium_reset_popup.h"

#include "common/game_util.h"
#include "data/localization.h"
#include "data/words.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIAquariumResetPopup);

UIAquariumResetPopup::UIArgument UIAquariumResetPopup::Sample() { return FirstBowl(); }

void UIAquariumResetPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAquariumResetPopup::Hide>("Btn_Close");
    AddClickListener<&UIAquariumResetPopup::OnAquariumReset>("Btn_Reset");
}

void UIAquariumResetPopup::OnShow() {
    UIAquariumBowlPopup::OnShow();
    if (!m_fishbowl) return;
    SetText("NameText", BowlName());
    OnRefresh();
}

// A quick finger may have put something in just before.
void UIAquariumResetPopup::OnRefresh() {
    if (!m_fishbowl) return;
    const AquariumData& bowl = *m_fishbowl;
    SetText("DecoCountText", GameUtil::Format(Text(Words::OutOf), bowl.GetActiveDecoCount(), bowl.GetDecoSlotSize()));
    SetText("AquaPetCountText", GameUtil::Format(Text(Words::OutOf), bowl.GetActivePetCount(), bowl.GetPetSlotSize()));
    // After a reset both maps are empty, so the button goes dead while the popup stays open.
    GetButton("Btn_Reset")->SetInteractable(!IsEmpty());
}

void UIAquariumResetPopup::OnAquariumReset() {
    if (!m_fishbowl) return;
    Clear();
    // Clear changes the data; this brings the counts up to date.
    OnRefresh();
}
