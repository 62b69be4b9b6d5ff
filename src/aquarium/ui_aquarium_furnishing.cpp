/*
 * Runs the list shared by the decoration and pet screens. Fill builds m_datas from the inventory
 * and sets the grid's count; the grid then asks OnGetItemByIndex for its cells, and a tap on one
 * reaches the subclass through OnSelect. OnShow lifts the bowl above the list, and Hide puts the
 * view back and returns to UIAquarium. The other buttons open popups on the stock, the bowl's size
 * or its reset.
 */
#include "aquarium/ui_aquarium_furnishing.h"

#include "aquarium/aquarium_controller.h"
#include "aquarium/ui_aquarium_expansion_popup.h"
#include "aquarium/ui_aquarium_reset_popup.h"
#include "aquarium/ui_aquarium_selectable_slot.h"
#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t NothingYetText = 20128, AllPlacedText = 20362;
}

void UIAquariumFurnishing::OnCreate() {
    UIBase::OnCreate();
    using Self = UIAquariumFurnishing;
    // Goes through the virtual Hide, so that an override can finish its edit first.
    AddClickListener("Btn_Back", "Hide", [this] { Hide(); });
    AddClickListener<&Self::OnShowMore>("Btn_More");
    AddClickListener<&Self::OnShowExpansion>("Btn_Plus");
    AddClickListener<&Self::OnShowReset>("Btn_Reset");
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIAquariumFurnishing::OnShow() {
    UIBase::OnShow();
    SetActive("Touch", false);
    Fill(RecyclingView::Scroll::ToStart);
    LiftBowl(true);
}

void UIAquariumFurnishing::OnRefresh() { Fill(RecyclingView::Scroll::Keep); }

void UIAquariumFurnishing::Hide() {
    // A second tap while closing must not open UIAquarium twice.
    if (!IsShow() || IsClosing()) return;
    UIBase::Hide();
    // Before UIAquarium opens, since that reads IsNew for the same item types.
    UserData::UserInventory->Check(ItemType());
    LiftBowl(false);
    if (AquariumController::Instance()) UIManager::Instance().ShowUI("UIAquarium");
}

void UIAquariumFurnishing::LiftBowl(bool overList) {
    constexpr float OverList = 0.25f;
    if (auto* scene = AquariumController::Instance()) scene->LowerView(overList ? OverList : 0);
}

// --- The list

std::string_view UIAquariumFurnishing::ItemType() const {
    return m_listType == ListType::Deco ? "aquarium_prop" : "aquarium_pet";
}

// Of decorations, kinds that all stand in the bowl aren't listed.
void UIAquariumFurnishing::Fill(RecyclingView::Scroll scroll) {
    const AquariumData* bowl = AquariumController::Bowl();
    m_datas.clear();
    for (const ItemData& item : UserData::UserInventory->GetAll()) {
        if (!GameUtil::IsSameWord(item.Data->Type, ItemType())) continue;
        // Without a bowl the whole stock counts as free.
        const BigInt free = bowl ? bowl->GetFreeCount(item.Key) : item.Count;
        const bool isPlaced = bowl && bowl->GetActiveDecoCount(item.Key) > 0;
        // With one placed and none free a kind is left out; with one placed and two free it is
        // listed as 2. A kind with neither stays listed at 0, so OnSelect must cope with that.
        if (!isPlaced || free > 0) m_datas.push_back({item.Key, free});
    }
    m_loopGridView->SetCount(static_cast<int>(m_datas.size()), scroll);
    m_textList["EmptyText"]->Owner()->SetActive(m_datas.empty());
    // Seen just when the list is empty: with a decoration in the bowl, that means they are placed,
    // not missing.
    const bool isAllPlaced = bowl && m_listType == ListType::Deco && bowl->GetActiveDecoCount() > 0;
    SetText("EmptyText", Text(isAllPlaced ? AllPlacedText : NothingYetText));
    if (!bowl) return;
    SetText("AquaPetCount", fmt::format("{}/{}", bowl->GetActivePetCount(), bowl->GetPetSlotSize()));
    SetText("DecoCount", fmt::format("{}/{}", bowl->GetActiveDecoCount(), bowl->GetDecoSlotSize()));
}

SceneObject* UIAquariumFurnishing::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    const SlotInfo& slot = m_datas[static_cast<size_t>(index)];
    auto* cell = m_loopGridView->NewItem<UIAquariumSelectableSlot>("UIAquariumSelectableSlot");
    // The slot is captured by copy, as the next Fill clears m_datas while cells may still be
    // there.
    cell->Set(slot.m_id, slot.m_count, [this, slot](int32_t) { OnSelect(slot); });
    return cell->Owner();
}

// --- The ways on

void UIAquariumFurnishing::OnShowMore() {
    UIManager::Instance().ShowUI<UIAquariumResourcesPopup>({.m_listType = m_listType});
}

void UIAquariumFurnishing::OnStartExpansionGuide() {
    const AquariumData* bowl = AquariumController::Bowl();
    const DSAquarium_Setting* next = bowl ? bowl->GetNextSetting() : nullptr;
    if (next && (next->RequiredItemID == 0 || next->RequiredItemValue == 0)) SetActive("Touch", true);
}

void UIAquariumFurnishing::OnShowExpansion() {
    // Read before the hand is switched off; the popup then shows its own hand.
    const bool isGuided = GetImage("Touch")->Owner()->IsActive();
    SetActive("Touch", false);
    UIManager::Instance().ShowUI<UIAquariumExpansionPopup>({{.m_fishbowl = AquariumController::Bowl()}, isGuided});
}

void UIAquariumFurnishing::OnShowReset() {
    UIManager::Instance().ShowUI<UIAquariumResetPopup>({.m_fishbowl = AquariumController::Bowl()});
}
