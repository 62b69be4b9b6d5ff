/*
 * Shows a bowl's slots for decorations and pets now and after the next enlargement, and sells
 * that. OnShow takes the argument and calls OnRefresh, which does nothing without a bowl; the
 * price and the request come from the base class.
 */
#include "aquarium/ui_aquarium_expansion_popup.h"

#include "data/localization.h"
#include "engine/scene_object.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIAquariumExpansionPopup);

namespace {
constexpr int32_t LargestText = 20357;
}

UIAquariumExpansionPopup::UIArgument UIAquariumExpansionPopup::Sample() { return {FirstBowl()}; }

void UIAquariumExpansionPopup::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Btn_Ok", "Btn_Close"}) AddClickListener<&UIAquariumExpansionPopup::Hide>(name);
    AddClickListener<&UIAquariumExpansionPopup::OnAquariumExpansion>("Btn_Increase");
    AddClickListener<&UIAquariumExpansionPopup::OnNotEnough>("Btn_NotEnough");
}

void UIAquariumExpansionPopup::OnShow() {
    UIAquariumBowlPopup::OnShow();
    const auto argument = GetArgument<UIArgument>();
    SetActive("Touch", argument && argument->m_showIndicator);
    if (m_fishbowl) SetText("NameText", BowlName());
    OnRefresh();
}

void UIAquariumExpansionPopup::OnRefresh() {
    if (!m_fishbowl) return;
    ShowExpansion();
    const DSAquarium_Setting* next = m_fishbowl->GetNextSetting();
    // With 10 slots and an increase of 5 it writes 10 and 15; at the largest size the second text
    // is empty and the icon goes.
    const auto show = [&](std::string_view kind, int32_t size, int32_t DSAquarium_Setting::* increase) {
        SetText(fmt::format("Origin{}CountText", kind), std::to_string(size));
        SetText(fmt::format("Expansion{}CountText", kind), next ? std::to_string(size + next->*increase) : "");
        SetActive(fmt::format("{}ExpansionIcon", kind), next);
    };
    show("Deco", m_fishbowl->GetDecoSlotSize(), &DSAquarium_Setting::IncreasePropSize);
    show("AquaPet", m_fishbowl->GetPetSlotSize(), &DSAquarium_Setting::IncreaseAquaPetSize);
    SetText("LargestText", next ? "" : Text(LargestText));
}

void UIAquariumExpansionPopup::OnExpanded() {
    // The guide's hand has done its job once the enlargement is confirmed.
    SetActive("Touch", false);
    UIAquariumBowlPopup::OnExpanded();
}
