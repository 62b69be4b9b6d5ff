/*
 * Runs the kitchen's screen, which is either a list of recipes or one selected recipe with its
 * ingredients and a count. m_selectedRecipe tells the two apart, and m_cooking is set while the
 * bar runs. OnSelectRecipe and OnCancelSelectedRecipe switch between them, and SetCraftCount
 * redraws all that depends on the count. OnCraft starts the Cook routine, which sends the request
 * once the bar is full; OnCooked then counts the quest and returns to the list.
 */
#include "kitchen/ui_whale_food_craft.h"

#include <fmt/format.h>

#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/recipe.h"
#include "common/tables/item_rows.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "economy/quest_manager.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "facilities/store.h"
#include "kitchen/food_pile.h"
#include "kitchen/kitchen_requests.h"
#include "kitchen/restaurant.h"
#include "kitchen/ui_whale_food_slot.h"
#include "kitchen/ui_whale_food_stuff_tooltip.h"
#include "kitchen/whale_food_logic.h"
#include "player/item_container.h"
#include "player/user_guides.h"
#include "tutorial/guide.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIWhaleFoodCraft);

void UIWhaleFoodCraft::Open() {
    const Island* island = Island::Instance();
    const auto* restaurant = island ? island->GetFacilities<Restaurant>() : nullptr;
    if (!restaurant) return;
    // LookInside returns what ends the look. It travels in the screen's callback and runs in
    // Leave, after the focus target is cleared.
    const auto end = restaurant->LookInside();
    // The kitchen stays sharp behind a recipe; the screen says when.
    CameraManager::Instance().SetFocusTarget(&*Ref(restaurant->Owner()->Find("LookAt")));
    UIManager::Instance().ShowUI<UIWhaleFoodCraft>({.m_callback = [end] {
        CameraManager::Instance().SetFocusTarget(nullptr);
        end();
    }});
}

void UIWhaleFoodCraft::OnCreate() {
    UIBase::OnCreate();
    using Self = UIWhaleFoodCraft;
    AddClickListener("Tutorial", "OnSelectRecipe", [this] {
        if (!m_foodRecipes.empty()) OnSelectRecipe(*m_foodRecipes.front());
    });
    AddClickListener<&Self::OnCraft>("Btn_Craft");
    AddClickListener<&Self::OnClose>("Btn_Close");
    // These three may ask for more than can be cooked, as SetCraftCount cuts the number: with 3
    // chosen and 8 possible, Btn_Plus10 gives 8.
    AddClickListener("Btn_Max", "SetCraftCount", [this] { SetCraftCount(m_maxRecipedCount); });
    AddClickListener("Btn_Plus1", "SetCraftCount", [this] { SetCraftCount(m_craftCount + 1); });
    AddClickListener("Btn_Plus10", "SetCraftCount", [this] { SetCraftCount(m_craftCount + 10); });
    // The listeners keep the place and not the item, so they explain whatever ShowIngredient last
    // put there. Places count from 0, the names of the buttons from 1.
    for (size_t i = 0; i < Places; ++i)
        AddClickListener(fmt::format("Ingredient{}", i + 1), "Explain",
                         [this, i] { UIWhaleFoodStuffTooltip::Open(m_ingredients[i], true); });
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIWhaleFoodCraft::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    m_callback = opened ? opened->m_callback : nullptr;
    m_textList["Header"]->Owner()->SetActive(!opened || !opened->m_disableHeader);
    m_foodRecipes = WhaleFoodLogic::Sorted();
    // Drops the selection and count that an earlier visit may have left behind.
    OnCancelSelectedRecipe();
    m_loopGridView->SetCount(static_cast<int>(m_foodRecipes.size()));
    GetButton("Btn_Close")->Owner()->SetActive(true);  // the last visit may have ended over a steaming pot
    GetButton("Tutorial")->Owner()->SetActive(false);
    // While the guide of the pile is still unfinished, that one starts the cooking guide itself at
    // its end.
    if (UserData::HasCompletedGuide(GuideField::FoodStuff) && Guide::MayBegin()) StartFoodCraftGuide();
}

// A bird may have brought what was missing.
void UIWhaleFoodCraft::OnRefresh() {
    // Cook reads the recipe and the count when the bar is full, so they must not change while it
    // runs.
    if (m_cooking) return;
    m_loopGridView->Redraw();
    if (!m_selectedRecipe) return;
    m_maxRecipedCount = WhaleFoodLogic::MaxRecipedCount(*m_selectedRecipe);
    // A choice of 2 stays 2 when more becomes possible, while 0 rises to 1 as soon as one dish can
    // be cooked. If less is possible now, SetCraftCount lowers it.
    SetCraftCount(std::max(m_craftCount, std::min(m_maxRecipedCount, 1)));
}

SceneObject* UIWhaleFoodCraft::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(m_foodRecipes)) return nullptr;
    auto* slot = m_loopGridView->NewItem<UIWhaleFoodSlot>("UIWhaleFoodSlot");
    slot->Set(*m_foodRecipes[static_cast<size_t>(index)],
              [this](const DSWhale_Recipe& recipe) { OnSelectRecipe(recipe); });
    return slot->Owner();
}

void UIWhaleFoodCraft::OnSelectRecipe(const DSWhale_Recipe& recipe) {
    // Set first, because SetCraftCount at the end does nothing without a selected recipe.
    m_selectedRecipe = &recipe;
    m_selector->SetActive(false);
    m_selected->SetActive(true);
    CameraManager::Instance().SetDepthOfField(true);
    SetActive("Panel", true);
    SetActive("Bar", false);

    SetItemIcon("FoodIcon", recipe.RecipeItemID);
    const auto* dish = TableDataManager::GetData<DSItem>(recipe.RecipeItemID);
    const auto* food = TableDataManager::GetData<DSWhale_Food>(recipe.RecipeItemID);
    SetText("FoodNameText", dish ? Localization::GetText(dish->Title_) : "");
    const std::string says = food ? Localization::GetText(food->Desc_) : "";
    SetText("FoodDescText", says);
    SetText("FullText", WhaleFoodLogic::TeachesNothing(recipe.RecipeItemID) ? Text(Words::CantGrowFurther) : "");
    SetActive("Desc", !says.empty());
    // The maximum must be known before the count is set, which is cut to it. Where nothing can be
    // cooked the count is 0 and Btn_Craft can't be pressed.
    m_maxRecipedCount = WhaleFoodLogic::MaxRecipedCount(recipe);
    SetCraftCount(m_maxRecipedCount > 0 ? 1 : 0);
}

// Brings back the list, whatever was shown before. It is used on opening, on closing a recipe,
// after a dish and when cooking is broken off; the list is redrawn since the inventory may have
// changed meanwhile.
void UIWhaleFoodCraft::OnCancelSelectedRecipe() {
    m_selectedRecipe = nullptr;
    m_craftCount = m_maxRecipedCount = 0;
    m_selector->SetActive(true);
    m_selected->SetActive(false);
    CameraManager::Instance().SetDepthOfField(false);
    SetActive("Panel", true);
    SetActive("Bar", false);
    m_loopGridView->Redraw();
}

void UIWhaleFoodCraft::SetCraftCount(int32_t count) {
    if (!m_selectedRecipe) return;  // a quick finger has tapped the way back just before
    m_craftCount = std::min(count, std::max(m_maxRecipedCount, 0));
    // The amounts are computed from m_craftCount, so they follow its change.
    ShowIngredients();
    SetText("CraftCountText", GameUtil::Format(Text(Words::Times), m_craftCount));
    GetButton("Btn_Craft")->SetInteractable(m_craftCount > 0);
    for (const char* more : {"Btn_Plus1", "Btn_Plus10", "Btn_Max"})
        GetButton(more)->SetInteractable(m_craftCount < m_maxRecipedCount);
}

void UIWhaleFoodCraft::ShowIngredients() {
    const std::vector<Ingredient> needed = IngredientsOf(*m_selectedRecipe);
    std::array<Ingredient, Places> shown{};
    // Places that no ingredient fills keep item 0, by which ShowIngredient hides them.
    for (size_t i = 0; i < std::min(needed.size(), Places); ++i) shown[i] = needed[i];
    // The second ingredient moves to the third place, and the empty middle one is hidden.
    if (needed.size() == 2) std::swap(shown[1], shown[2]);  // two stand apart
    for (size_t i = 0; i < Places; ++i) ShowIngredient(i, shown[i].itemID, shown[i].count);
}

// What it takes for as many dishes as are chosen, or for one where none can be cooked.
void UIWhaleFoodCraft::ShowIngredient(size_t place, int32_t itemID, int32_t count) {
    const std::string name = fmt::format("Ingredient{}", place + 1);
    SceneObject* slot = GetButton(name)->Owner();
    // Stored for the listener of this place, which opens the tooltip with it.
    m_ingredients[place] = itemID;
    slot->SetActive(itemID != 0);
    if (itemID == 0) return;
    SetItemIcon(name + "Icon", itemID);
    const auto show = [&](const char* label, int32_t text, int64_t units) {
        SetText(name + label, GameUtil::Format(Text(text), GameUtil::InThousands(units)));
    };
    // Three units for each of 4 dishes show 12; with a count of 0 they show 3. The product is
    // computed in 64 bits, so large counts don't overflow.
    show("Count", Words::Times, int64_t(count) * std::max(m_craftCount, 1));
    show("ItemCount", Words::Yours, UserData::UserInventory->GetCount(itemID).ToInt64());
    FoodPile::ShowGrade(*slot, itemID);
}

void UIWhaleFoodCraft::OnCraft() {
    if (!m_selectedRecipe || m_craftCount < 1 || m_cooking) return;  // a third quick tap comes through
    CameraManager::Instance().SetDepthOfField(false);
    ShowCooking(true);
    SoundManager::Instance().PlaySFX("Sound/FX/UI/SD_Ui_Making_01");
    m_cooking = StartRoutine(Cook());
}

// Fills the bar over six seconds and then sends the request. Until then nothing has been spent, so
// stopping the routine costs the player nothing.
Routine UIWhaleFoodCraft::Cook() {
    constexpr float CookingSeconds = 6;
    const auto show = [this](float done) {
        GetImage("Progress")->SetFillAmount(done);
        SetText("ProgressText", GameUtil::Format(Text(Words::Percent), static_cast<int>(100 * done)));
    };
    // Driven by the time of the frames: after 1.5 of 6 seconds the bar is at 0.25 and the text at
    // 25 percent.
    for (float passed = 0; passed < CookingSeconds; passed += Time::Delta()) {
        show(passed / CookingSeconds);
        co_await NextFrame{};
    }
    // The loop ends before it can show a full bar, so that gets a frame of its own before the bar
    // is hidden.
    show(1);
    co_await NextFrame{};
    ShowCooking(false);
    // ShowCooking has just brought the panel back; it stays hidden until the answer arrives, so
    // the same dish can't be ordered again. OnCancelSelectedRecipe shows it again.
    SetActive("Panel", false);
    // The count is captured now because OnCancelSelectedRecipe sets m_craftCount to 0, and the
    // close button works again while the answer is awaited.
    WebRequestAPI::FoodCraft(m_selectedRecipe->Key(), m_craftCount,
                             WhileThere(this, [this, count = m_craftCount] { OnCooked(count); }));
}

// As long as something cooks, the keeper tidies up and the pot steams.
void UIWhaleFoodCraft::ShowCooking(bool on) {
    SetActive("Panel", !on);
    SetActive("Bar", on);
    GetButton("Btn_Close")->Owner()->SetActive(!on);
    // Either building may be absent, and then its part is left out.
    const Island* island = Island::Instance();
    if (auto* store = island ? island->GetFacilities<Store>() : nullptr) store->ShowTidying(on);
    if (auto* restaurant = island ? island->GetFacilities<Restaurant>() : nullptr) restaurant->ShowSteam(on);
}

void UIWhaleFoodCraft::OnCooked(int32_t craftCount) {
    // Counts dishes and not orders: cooking 5 at once adds 5.
    QuestManager::Instance().Count(QuestManager::QuestType::FoodCraft, craftCount);
    // Must come before the selection is cleared, because the cooking guide waits for that and then
    // looks whether its field is completed.
    ExplainFirstDish();
    OnCancelSelectedRecipe();
}

void UIWhaleFoodCraft::OnClose() {
    if (m_cooking) return;  // the same, the other way round
    // The button goes back one level at a time: from a recipe to the list, and from the list out
    // of the kitchen.
    if (m_selectedRecipe)
        OnCancelSelectedRecipe();
    else
        Leave();
}

// Nothing is cooked, and no button says so.
bool UIWhaleFoodCraft::AndroidFunc_GoBack() {
    if (!m_cooking) return UIBase::AndroidFunc_GoBack();
    // Undoes what cooking has shown, also in the store and the restaurant, which outlast this
    // screen. Leave then stops the routine before its request goes out.
    ShowCooking(false);
    OnCancelSelectedRecipe();
    Leave();
    return true;
}

void UIWhaleFoodCraft::Leave() {
    m_cooking.Stop();
    // Taken out before it is called, so the look inside ends once even if Leave runs again.
    if (const auto callback = std::exchange(m_callback, {})) callback();
    Hide();
}
