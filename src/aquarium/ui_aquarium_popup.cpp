/*
 * Lists what is in a bowl by kind, decorations and pets apart, with the totals, the next
 * enlargement and a way to empty it. OnShow and OnRefresh both go through Fill; it calls List,
 * which rebuilds the two vectors and sets the counts of the two views. The views then fetch their
 * cells through OnGetByIndex.
 */
#include "aquarium/ui_aquarium_popup.h"

#include "aquarium/ui_aquarium_reset_popup.h"
#include "aquarium/ui_aquarium_selectable_slot.h"
#include "engine/interface/recycling_list.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIAquariumPopup);

UIAquariumPopup::UIArgument UIAquariumPopup::Sample() { return {FirstBowl()}; }

void UIAquariumPopup::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Btn_Ok", "Btn_Close"}) AddClickListener<&UIAquariumPopup::Hide>(name);
    AddClickListener<&UIAquariumPopup::OnReset>("Btn_Reset");
    AddClickListener<&UIAquariumPopup::OnAquariumExpansion>("Btn_Increase");
    AddClickListener<&UIAquariumPopup::OnNotEnough>("Btn_NotEnough");
    // The vectors are members, so the lambda sees their new contents after a refill.
    m_loopDecoListView->Begin(0, [this](int index) { return OnGetByIndex(*m_loopDecoListView, m_decoDatas, index); });
    m_loopPetListView->Begin(0, [this](int index) { return OnGetByIndex(*m_loopPetListView, m_petDatas, index); });
}

void UIAquariumPopup::OnShow() {
    UIAquariumBowlPopup::OnShow();
    if (!m_fishbowl) return;
    SetText("BowlNameText", BowlName());
    Fill(RecyclingView::Scroll::ToStart);
}

void UIAquariumPopup::OnRefresh() {
    if (m_fishbowl) Fill(RecyclingView::Scroll::Keep);
}

void UIAquariumPopup::List(RecyclingView::Scroll scroll) {
    m_decoDatas.clear();
    // For a decoration the map holds the placed things, so the number is their count; for a pet it
    // holds the number itself.
    for (const auto& [kind, props] : m_fishbowl->m_deco.m_datas)
        m_decoDatas.emplace_back(kind, static_cast<int32_t>(props.size()));
    m_petDatas.clear();
    for (const auto& [kind, count] : m_fishbowl->m_pet.m_datas) m_petDatas.emplace_back(kind, count);
    // Set after both vectors are complete, since the cells are made from them.
    m_loopDecoListView->SetCount(static_cast<int>(m_decoDatas.size()), scroll);
    m_loopPetListView->SetCount(static_cast<int>(m_petDatas.size()), scroll);
    m_textList["NoDecosText"]->Owner()->SetActive(m_decoDatas.empty());
    m_textList["NoPetsText"]->Owner()->SetActive(m_petDatas.empty());
}

void UIAquariumPopup::Fill(RecyclingView::Scroll scroll) {
    List(scroll);
    GetButton("Btn_Reset")->SetInteractable(!IsEmpty());
    SetText("AquaPropCount", fmt::format("{}/{}", m_fishbowl->GetActiveDecoCount(), m_fishbowl->GetDecoSlotSize()));
    SetText("AquaPetCount", fmt::format("{}/{}", m_fishbowl->GetActivePetCount(), m_fishbowl->GetPetSlotSize()));
    ShowExpansion();
}

SceneObject* UIAquariumPopup::OnGetByIndex(RecyclingList& list, const Kinds& kinds, int index) {
    if (index < 0 || index >= std::ssize(kinds)) return nullptr;
    const auto [kind, count] = kinds[static_cast<size_t>(index)];
    auto* cell = list.NewItem<UIAquariumSelectableSlot>("UIAquariumSelectableSlot");
    // An empty callback: a tap on a cell here has no action of its own.
    cell->Set(kind, count, {});
    return cell->Owner();
}

void UIAquariumPopup::OnReset() {
    if (m_fishbowl) UIManager::Instance().ShowUI<UIAquariumResetPopup>({.m_fishbowl = m_fishbowl});
}

void UIAquariumPopup::Hide() {
    // Lets the callback run once per closing, even if both buttons are tapped.
    if (!IsShow() || IsClosing()) return;
    UIBase::Hide();
    const auto argument = GetArgument<UIArgument>();
    if (argument && argument->m_calback) argument->m_calback();
}
