/*
 * Lets the player dye the whale from a grid of owned colours. A press on a cell ends in Wear,
 * which writes the choice to UserWhaleDeco, dyes the model and redraws the grid, so the record is
 * the one source for the marks. The skin and the callback come with the argument and are taken
 * anew at each OnShow.
 */
#include "whale/ui_whale_skin_change.h"

#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "core/changes.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "hud/whale_name.h"
#include "player/item_container.h"
#include "player/whale_deco.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "whale/ui_whale_resources_popup.h"
#include "whale/ui_whale_selectable_deco_slot.h"
#include "whale/whale_skin.h"
#include "whale/whale_wardrobe.h"

REGISTER_SCREEN(UIWhaleSkinChange);

void UIWhaleSkinChange::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIWhaleSkinChange::Hide>("Btn_Close");
    AddClickListener<&UIWhaleSkinChange::OnShowMoreList>("Btn_More");
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIWhaleSkinChange::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    m_skin = opened ? opened->m_skin : nullptr;
    // Without an argument both are emptied, so nothing from an earlier opening is left to be
    // called.
    m_callback = opened ? opened->m_callback : nullptr;
    if (m_skin) m_skin->SetWorn();
    SetText("NickName", WhaleName());
    WhaleWardrobe::TellOfPowers(*this);
    Fill();
}

void UIWhaleSkinChange::OnRefresh() { Fill(); }

void UIWhaleSkinChange::Fill() {
    m_datas = WhaleWardrobe::Owned(WhaleWardrobe::Colors());
    m_loopGridView->SetCount(static_cast<int>(m_datas.size()), RecyclingView::Scroll::Keep);
    m_textList["EmptyText"]->Owner()->SetActive(m_datas.empty());
}

SceneObject* UIWhaleSkinChange::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    const int32_t key = m_datas[static_cast<size_t>(index)];
    auto* slot = m_loopGridView->NewItem<UIWhaleSelectableDecoSlot>("UIFacilitiesSelectableDecoSlot");
    slot->Set(key, [this](int32_t color) { OnEquipColor(color); });
    slot->SetEquipped(UserData::UserWhaleDeco->m_skinID == key);
    return slot->Owner();
}

// Pressing the worn colour takes it off: with 5 worn, 5 leads to Wear(0) and 7 to Wear(7).
void UIWhaleSkinChange::OnEquipColor(int32_t key) { Wear(UserData::UserWhaleDeco->m_skinID == key ? 0 : key); }
void UIWhaleSkinChange::OnUnEquipColor(int32_t) { Wear(0); }

// The record is written first, because the redrawn cells compare their key with it. A key without
// a colour row, as 0 is used here, resets the model.
void UIWhaleSkinChange::Wear(int32_t key) {
    UserData::UserWhaleDeco->m_skinID = key;
    if (const auto* color = RowOf<DSWhale_Color>(key))
        SetColor(*color);
    else
        ResetColor();
    m_loopGridView->Redraw();
}

void UIWhaleSkinChange::SetColor(const DSWhale_Color& color) {
    if (m_skin) m_skin->SetColor(color);
}

void UIWhaleSkinChange::ResetColor() {
    if (m_skin) m_skin->ResetColor();
}

void UIWhaleSkinChange::OnShowMoreList() {
    UIManager::Instance().ShowUI<UIWhaleResourcesPopup>(UIWhaleResourcesPopup::UIArgument{});
}

void UIWhaleSkinChange::Hide() {
    // A second call while the popup is closing must not run the steps below again.
    if (!IsShow() || IsClosing()) return;
    UIBase::Hide();
    UserData::UserInventory->Check("whale_color");
    if (m_skin) m_skin->SetWorn();
    // Emptied before it is called, so it runs once for each opening, even if it leads back here.
    if (const auto callback = std::exchange(m_callback, {})) callback();
}
