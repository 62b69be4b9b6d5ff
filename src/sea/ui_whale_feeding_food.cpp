/*
 * Lists the whale's dishes in a grid next to its food quests and leads a tapped dish to one of two
 * popups. Fill collects the item keys in m_datas, the grid fetches a slot for an index through
 * OnGetItemByIndex, and a tap on that slot ends in OnFeeding. StepAside puts the screen out of
 * sight without closing it; ComeBack shows it again with fresh contents. While it is open,
 * OnLateFrame keeps the whale above the sheet, and Hide lowers it again.
 */
#include "sea/ui_whale_feeding_food.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "hud/whale_name.h"
#include "player/food_quest.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "sea/landscape_controller.h"
#include "sea/ui_whale_feeding_food_preview_popup.h"
#include "sea/ui_whale_feeding_food_quest_popup.h"
#include "sea/ui_whale_food_quest_slot.h"
#include "sea/ui_whale_selectable_food_slot.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIWhaleFeedingFood);

void UIWhaleFeedingFood::StepAside() {
    if (auto* screen = UIManager::Instance().GetUI<UIWhaleFeedingFood>()) screen->SetSeen(false);
}

void UIWhaleFeedingFood::ComeBack() {
    auto* screen = UIManager::Instance().GetUI<UIWhaleFeedingFood>();
    // The screen may have been closed since StepAside, and then it has to stay out of sight.
    if (!screen || !screen->IsShow()) return;
    screen->SetSeen(true);
    screen->OnRefresh();
}

void UIWhaleFeedingFood::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIWhaleFeedingFood::Hide>("Btn_Close");
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
    // Gathered once; SetFoodQuest later deals the quests out in the order found here.
    for (UIWhaleFoodQuestSlot* slot : Owner()->GetAllInChildren<UIWhaleFoodQuestSlot>(true))
        m_questSlots.emplace_back(slot);
}

void UIWhaleFeedingFood::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    m_callback = opened ? opened->m_callback : nullptr;
    Fill(RecyclingView::Scroll::ToStart);
    SetFoodQuest();
    SetText("LevelText", GameUtil::Format(Text(Words::Level), UserData::Level));
    SetText("NickName", WhaleName());
    // Hide has lowered the whale, so the old share no longer holds. With 0 here, the next
    // OnLateFrame sees a difference and raises it again.
    m_raised = 0;
}

// As high as its dishes have it.
void UIWhaleFeedingFood::OnLateFrame() {
    LandscapeController* sea = LandscapeController::Instance();
    const float share = m_sheet->Size().y / Need<Rect>().Size().y;
    // A sheet 600 high on a screen 1500 high gives 0.4, and RaiseWhale isn't called again until
    // that changes. IsClosing() keeps a late frame from raising the whale after Hide has set it to
    // 0.
    if (!sea || IsClosing() || share == m_raised) return;
    sea->RaiseWhale(m_raised = share);
}

void UIWhaleFeedingFood::OnRefresh() {
    Fill(RecyclingView::Scroll::Keep);
    SetFoodQuest();
}

void UIWhaleFeedingFood::Fill(RecyclingView::Scroll scroll) {
    m_datas.clear();
    for (const ItemData& item : UserData::UserInventory->GetAll())
        if (item.Data && GameUtil::IsSameWord(item.Data->Type, "whale_food") && item.Count > 0)
            m_datas.push_back(item.Key);
    // The grid's indices are positions in m_datas, so the list is rebuilt before its size is
    // handed over.
    m_loopGridView->SetCount(static_cast<int>(m_datas.size()), scroll);
    m_textList["EmptyText"]->Owner()->SetActive(m_datas.empty());
}

void UIWhaleFeedingFood::SetFoodQuest() {
    auto quest = UserData::UserQuest->m_foodQuests->m_datas.begin();
    const auto end = UserData::UserQuest->m_foodQuests->m_datas.end();
    for (const Ref<UIWhaleFoodQuestSlot>& slot : m_questSlots) {
        // With two quests and three slots, the third slot is switched off. Quests beyond the last
        // slot aren't shown.
        slot->Owner()->SetActive(quest != end);
        if (quest != end) slot->Set((quest++)->second);
    }
}

SceneObject* UIWhaleFeedingFood::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    auto* slot = m_loopGridView->NewItem<UIWhaleSelectableFoodSlot>("UIWhaleSelectableFoodSlot");
    slot->Set(m_datas[static_cast<size_t>(index)], [this](int32_t foodID) { OnFeeding(foodID); });
    return slot->Owner();
}

// A dish that the whale has asked for fulfils its wish.
void UIWhaleFeedingFood::OnFeeding(int32_t foodID) {
    StepAside();
    for (const auto& [place, held] : UserData::UserQuest->m_foodQuests->m_datas) {
        const auto* quest = TableDataManager::GetData<DSWhale_Foodquest>(held.m_key);
        // The first quest that wants this dish decides, and one without a row in the table is
        // passed over. If none matches, the loop runs out and the preview opens instead.
        if (!quest || quest->FoodID != foodID) continue;
        UIManager::Instance().ShowUI<UIWhaleFeedingFoodQuestPopup>({.m_questID = held.m_key, .m_foodID = foodID});
        return;
    }
    UIManager::Instance().ShowUI<UIWhaleFeedingFoodPreviewPopup>({.m_foodID = foodID});
}

void UIWhaleFeedingFood::Hide() {
    if (!IsShow() || IsClosing()) return;
    UIBase::Hide();
    if (const auto callback = std::exchange(m_callback, {})) callback();
    if (LandscapeController* sea = LandscapeController::Instance()) sea->RaiseWhale(0);
}
