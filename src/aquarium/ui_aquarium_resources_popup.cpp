#include "aquarium/ui_aquarium_resources_popup.h"

#include "aquarium/ui_aquarium_pet_preview_popup.h"
#include "aquarium/ui_aquarium_resources_slot.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIAquariumResourcesPopup);

void UIAquariumResourcesPopup::OnCreate() {
    UIBase::OnCreate();
    using Self = UIAquariumResourcesPopup;
    for (const char* name : {"Dimmed", "Btn_Hide"}) AddClickListener<&Self::Hide>(name);
    AddClickListener<&Self::HideAtOnce>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIAquariumResourcesPopup::OnShow() {
    UIBase::OnShow();
    if (const auto opened = GetArgument<UIArgument>()) m_listType = opened->m_listType;
    SetActive("AquariumDecoBar", m_listType == ListType::Deco);
    SetActive("AquariumPetBar", m_listType == ListType::Pet);
    Fill(RecyclingView::Scroll::ToStart);
}

void UIAquariumResourcesPopup::OnRefresh() { Fill(RecyclingView::Scroll::Keep); }

void UIAquariumResourcesPopup::Fill(RecyclingView::Scroll scroll) {
    std::vector<int32_t> owned, missing;
    const auto sortIn = [&](const auto& rows) {
        for (const auto& row : rows) (UserData::UserInventory->Has(row.Key()) ? owned : missing).push_back(row.Key());
    };
    if (m_listType == ListType::Deco)
        sortIn(TableDataManager::TableOf<DSAquarium_Prop>().Rows());
    else
        sortIn(TableDataManager::TableOf<DSAquarium_Pet>().Rows());
    m_datas = CupboardRow::Of(owned, missing);
    m_loopListView->SetCount(static_cast<int>(m_datas.size()), scroll);
}

SceneObject* UIAquariumResourcesPopup::OnGetItemByIndex(int index) {
    using SlotType = CupboardRow::SlotType;
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    const CupboardRow& info = m_datas[static_cast<size_t>(index)];
    if (info.m_slotType == SlotType::PossessionLabel) return m_loopListView->NewItem("UIAquariumPossessionLabel");
    if (info.m_slotType == SlotType::NotPossessedLabel) return m_loopListView->NewItem("UIAquariumNotPossessedLabel");
    auto* row = m_loopListView->NewItem<UIAquariumResourcesSlot>("UIAquariumResourcesSlot");
    row->SetSlots(info.m_keys, [this](int32_t key) {
        if (m_listType == ListType::Pet) UIAquariumPetPreviewPopup::Open(key);
    });
    return row->Owner();
}
