/*
 * Shows the pile of foodstuff below the figures of the whale's level, and leads on to cooking and
 * selling. Showing and refreshing both end in Fill, which copies the pile into m_datas, the copy
 * from which OnGetItemByIndex serves the grid. That copy is also what a refresh compares the pile
 * with, to tell whether m_warns still holds.
 */
#include "kitchen/ui_whale_food_stuff.h"

#include <fmt/format.h>

#include "common/game_util.h"
#include "common/tables/whale_rows.h"
#include "core/island.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "kitchen/restaurant.h"
#include "kitchen/ui_whale_food_craft.h"
#include "kitchen/ui_whale_food_stuff_sell.h"
#include "kitchen/ui_whale_food_stuff_slot.h"
#include "kitchen/ui_whale_food_stuff_tooltip.h"
#include "player/user_data.h"
#include "tutorial/guide.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIWhaleFoodStuff);

void UIWhaleFoodStuff::OnCreate() {
    UIBase::OnCreate();
    using Self = UIWhaleFoodStuff;
    // The tooltip is a button itself: a tap on it closes it, while Btn_Info opens and closes it by
    // turns.
    const auto showInfo = [this](bool shown) { GetButton("Tooltip")->Owner()->SetActive(shown); };
    AddClickListener("Tooltip", "HideInfo", [showInfo] { showInfo(false); });
    AddClickListener("Btn_Info", "ShowInfo",
                     [this, showInfo] { showInfo(!GetButton("Tooltip")->Owner()->IsActiveSelf()); });
    AddClickListener<&Self::OnTutorial>("Tutorial");
    AddClickListener<&Self::OnFoodCraft>("Btn_Craft");
    AddClickListener<&Self::OnFoodStuffSell>("Btn_Trade");
    AddClickListener<&Self::Hide>("Btn_Close");
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIWhaleFoodStuff::OnShow() {
    UIBase::OnShow();
    GetButton("Tutorial")->Owner()->SetActive(false);
    GetButton("Tooltip")->Owner()->SetActive(false);
    const Island* island = Island::Instance();
    const auto* restaurant = island ? island->GetFacilities<Restaurant>() : nullptr;
    // Without an island or a restaurant the pointer is null, and the button is as dead as with a
    // locked one.
    GetButton("Btn_Craft")->SetInteractable(restaurant && !restaurant->IsLock());
    // Has to be set before Fill, which picks the colour of the ratios by it.
    m_warns = true;
    Fill(RecyclingView::Scroll::ToStart);
}

void UIWhaleFoodStuff::OnRefresh() {
    // Compared before Fill renews m_datas, or no difference would be left to see. Once dropped,
    // the warning stays off until the next OnShow.
    if (m_datas != FoodPile::Shown()) m_warns = false;
    Fill(RecyclingView::Scroll::Keep);
}

void UIWhaleFoodStuff::Fill(RecyclingView::Scroll scroll) {
    constexpr int32_t EveryText = 49, RoomText = 51;
    const auto* level = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    if (!level) return;
    SetText("LevelText", GameUtil::Format(Text(Words::WhaleLevel), UserData::Level));
    SetText("FoodStuffDurationText", GameUtil::Format(Text(EveryText), level->FoodStuffDuration));
    SetText("FoodStuffSizeText", GameUtil::Format(Text(RoomText), level->FoodStuffSize));
    // Grades and FoodStuffRatio run in step: the ratio at i belongs to the grade at i, so their
    // order has to agree.
    for (size_t i = 0; i < std::size(FoodPile::Grades); ++i) {
        // The table counts in hundredths of a percent: 1250 becomes 12.50.
        const float percent = static_cast<float>(level->FoodStuffRatio[i]) / 100;
        const std::string share = GameUtil::Format(Text(Words::Percent), fmt::format("{:.2f}", percent));
        SetText(fmt::format("{}RatioText", FoodPile::Grades[i]),
                percent > 0 || !m_warns ? share : "<color=red>" + share + "</color>");
    }
    m_datas = FoodPile::Shown();
    FoodPile::ShowPlaces(*m_loopGridView, scroll);
}

SceneObject* UIWhaleFoodStuff::OnGetItemByIndex(int index) {
    if (index < 0 || index >= m_loopGridView->Count()) return nullptr;
    auto* slot = m_loopGridView->NewItem<UIWhaleFoodStuffSlot>("UIWhaleFoodStuffSlot");
    // The grid can have more places than there are stacks. With 3 stacks and 10 places, 0 to 2
    // show stacks and 3 to 9 are empty.
    if (index < std::ssize(m_datas))
        slot->SetStuff(m_datas[static_cast<size_t>(index)]);
    else
        slot->SetEmpty();
    return slot->Owner();
}

// OnShow hides this button, so call it only once the screen has been shown.
void UIWhaleFoodStuff::SetTutorialFoodStuff() {
    SceneObject* first = GetButton("Tutorial")->Owner();
    first->SetActive(true);
    Guide::PointAt(*first);
}

void UIWhaleFoodStuff::OnTutorial() {
    if (m_datas.empty()) return;
    // False keeps the tooltip's Btn_Ok, at which SetTutorial points. SetTutorial has to follow the
    // tooltip's Fill, which switches the tutorial part off.
    UIWhaleFoodStuffTooltip::Open(m_datas.front().itemID, false);
    Ref(UIManager::Instance().GetUI<UIWhaleFoodStuffTooltip>())->SetTutorial();
}

void UIWhaleFoodStuff::OnFoodCraft() {
    Hide();
    UIWhaleFoodCraft::Open();
}

void UIWhaleFoodStuff::OnFoodStuffSell() {
    Hide();
    UIManager::Instance().ShowUI<UIWhaleFoodStuffSell>();
}
