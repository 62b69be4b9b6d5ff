/*
 * Shows the whale's colours, or one group of its parts, as rows in a recycling list: the owned
 * ones first, then the missing. m_listType and m_selectedParts say what is listed; the tabs change
 * them and call Fill, which rebuilds m_datas. The list then fetches its rows through
 * OnGetItemByIndex. Each Fill tells the listener which list is open, and so does closing.
 */
#include "whale/ui_whale_resources_popup.h"

#include "engine/scene_object.h"
#include "player/item_container.h"
#include "ui/screen_samples.h"
#include "whale/ui_whale_resources_slot.h"
#include "whale/whale_wardrobe.h"

REGISTER_SCREEN(UIWhaleResourcesPopup);

// With its tabs, as the whale's brow is decorated.
UIWhaleResourcesPopup::UIArgument UIWhaleResourcesPopup::Sample() {
    return {.m_onChangedValue = [](ListType, const std::string&) {}};
}

void UIWhaleResourcesPopup::OnCreate() {
    UIBase::OnCreate();
    using Self = UIWhaleResourcesPopup;
    for (const char* name : {"Dimmed", "Btn_Hide"}) AddClickListener<&Self::Hide>(name);
    AddClickListener<&Self::HideAtOnce>("Btn_Close");
    AddClickListener<&Self::OnShowColor>("Tab_Color");
    AddClickListener("Tab_CommonParts", "OnShowParts", [this] { OnShowParts(WhaleWardrobe::CommonParts); });
    AddClickListener("Tab_TextParts", "OnShowParts", [this] { OnShowParts(WhaleWardrobe::TextParts); });
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIWhaleResourcesPopup::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    // Has to be set before a list is chosen below, since Fill already reports to it.
    m_onChangedValue = opened->m_onChangedValue;
    WhaleWardrobe::TellOfPowers(*this);
    const bool isColor = opened->m_listType == ListType::Color, hasChoice = m_onChangedValue != nullptr;
    const auto show = [this](const char* tab, bool shown) { GetButton(tab)->Owner()->SetActive(shown); };
    show("Tab_Color", hasChoice);
    // With a listener both tabs show. Without one, a parts list shows this tab alone, and a colour
    // list shows none but has the WhaleSkinBar instead.
    show("Tab_CommonParts", hasChoice || !isColor);
    show("Tab_TextParts", false);
    WhaleWardrobe::MarkNew(*this);
    SetActive("WhaleSkinBar", !hasChoice && isColor);
    if (isColor)
        OnShowColor();
    else
        OnShowParts(opened->m_group);
}

// Keeps the scroll position, as the list is the same one; choosing a tab goes back to the start.
void UIWhaleResourcesPopup::OnRefresh() {
    WhaleWardrobe::MarkNew(*this);
    Fill(RecyclingView::Scroll::Keep);
}

void UIWhaleResourcesPopup::OnShowColor() {
    m_listType = ListType::Color;
    Fill(RecyclingView::Scroll::ToStart);
}

void UIWhaleResourcesPopup::OnShowParts(std::string group) {
    m_listType = ListType::Parts;
    m_selectedParts = std::move(group);
    Fill(RecyclingView::Scroll::ToStart);
}

void UIWhaleResourcesPopup::Fill(RecyclingView::Scroll scroll) {
    const bool isColor = m_listType == ListType::Color;
    GetButton("Tab_Color")->SetInteractable(!isColor);
    // The tab of the open list can't be pressed, so pressing a tab always means a change.
    GetButton("Tab_CommonParts")->SetInteractable(isColor || m_selectedParts != WhaleWardrobe::CommonParts);
    std::vector<int32_t> owned, missing;
    for (const int32_t id : isColor ? WhaleWardrobe::Colors() : WhaleWardrobe::Parts(m_selectedParts))
        (UserData::UserInventory->Has(id) ? owned : missing).push_back(id);
    m_datas = CupboardRow::Of(owned, missing);
    // m_datas must be complete by now, because the list reads it through OnGetItemByIndex.
    m_loopListView->SetCount(static_cast<int>(m_datas.size()), scroll);
    Tell();
}

SceneObject* UIWhaleResourcesPopup::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    using SlotType = CupboardRow::SlotType;
    const CupboardRow& info = m_datas[static_cast<size_t>(index)];
    if (info.m_slotType == SlotType::PossessionLabel) return m_loopListView->NewItem("UIWhalePossessionLabel");
    if (info.m_slotType == SlotType::NotPossessedLabel) return m_loopListView->NewItem("UIWhaleNotPossessedLabel");
    auto* row = m_loopListView->NewItem<UIWhaleResourcesSlot>("UIWhaleResourcesPartsSlot");
    row->SetSlots(m_listType, info.m_keys);
    return row->Owner();
}

void UIWhaleResourcesPopup::Tell() const {
    // Calls a copy, so the function stays alive even if the listener leads to m_onChangedValue
    // being replaced meanwhile.
    if (const auto tell = m_onChangedValue) tell(m_listType, m_selectedParts);
}

void UIWhaleResourcesPopup::OnHide() {
    UIBase::OnHide();
    Tell();
}
