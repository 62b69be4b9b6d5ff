/*
 * Holds two guides that follow each other. The first leads from the bubble over the pile, through
 * the pile's screen and a tooltip, to the kitchen. The second has the player choose the first
 * recipe and cook it. Steps pair an action with a condition that ends them, and the completed
 * fields in the user data keep a finished guide from starting again. The second may also begin
 * when the kitchen is opened later.
 */
#include "bubbles/floating_ui.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "data/words.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "kitchen/food_pile.h"
#include "kitchen/food_stuff.h"
#include "kitchen/ui_whale_food_craft.h"
#include "kitchen/ui_whale_food_stuff.h"
#include "kitchen/ui_whale_food_stuff_tooltip.h"
#include "kitchen/whale_food_logic.h"
#include "player/user_guides.h"
#include "tutorial/guide.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

// From the first delivery to the first dish: the guides of the pile and of the kitchen.

namespace {
constexpr const char *CookingGuide = "FoodCraft", *KitchenPages = "Tutorial_Guide13";
}

void FoodStuff::StartFoodStuffGuide() {
    if (UserData::HasCompletedGuide(GuideField::FoodStuff)) return;
    Guide guide("FoodStuff");
    guide.TakeTurnOnIsland([] { return !FoodPile::Stacks().empty(); });  // it leads through the first one
    guide.Step(
        [this] {
            if (SceneObject* view = Island::Instance()->View("FoodStuffGuideCameraPosition"))
                CameraManager::Instance().Init(view, GameCamera3D::Mode::Local);
            CameraManager::Instance().SetLock(true);
            Guide::PointAt(*m_floatingUI->Owner());
            Guide::Say(Words::FoundFood);
        },
        &Guide::IsRead);
    // The next step unlocks the camera as well; this covers a guide that ends before it gets
    // there.
    guide.Finally([] { CameraManager::Instance().SetLock(false); });
    guide.Step(
        [] {
            CameraManager::Instance().SetLock(false);
            Guide::Hush();
            UIManager::Instance().ShowUI<UIWhaleFoodStuff>()->SetTutorialFoodStuff();
        },
        [] { return UIManager::Instance().IsShowUI<UIWhaleFoodStuffTooltip>(); });
    // Without an action of its own, this step just waits until the player has reached the kitchen.
    guide.Step({}, [] { return UIManager::Instance().IsShowUI<UIWhaleFoodCraft>(); });
    // The kitchen opened while this guide was unfinished, so its OnShow didn't start the cooking
    // guide. That is done here, after the field is completed and this guide has ended.
    guide.Start([] {
        Guide::Hush();  // what follows waits until something can be cooked
        Guide::Complete(GuideField::FoodStuff);
        Guide::End();
        if (auto* kitchen = UIManager::Instance().GetUI<UIWhaleFoodCraft>()) kitchen->StartFoodCraftGuide();
    });
}

void UIWhaleFoodCraft::StartFoodCraftGuide() {
    if (UserData::HasCompletedGuide(GuideField::FoodCraft)) return;
    // It lets nobody go before something is cooked.
    if (m_foodRecipes.empty() || WhaleFoodLogic::MaxRecipedCount(*m_foodRecipes.front()) < 1) return;
    // While held, the player can neither close the kitchen nor scroll, and the Tutorial button
    // appears, which selects the first recipe. That is why just the first recipe was checked above
    // for being cookable.
    const auto hold = [this](bool held) {
        GetButton("Btn_Close")->Owner()->SetActive(!held);
        m_loopGridView->SetDirections(false, !held);
        GetButton("Tutorial")->Owner()->SetActive(held);
    };
    hold(true);
    Guide guide(CookingGuide);
    guide.GoOn();
    guide.Step([this] { Guide::PointAt(*GetButton("Tutorial")->Owner()); },
               [this] { return m_selectedRecipe != nullptr; });
    // The bar becomes active in ShowCooking, so this step ends as soon as cooking begins.
    guide.Step([this] { Guide::PointAt(*GetButton("Btn_Craft")->Owner()); },
               [this] { return m_imageList["Bar"]->Owner()->IsActive(); });
    // What was cooked comes at once, then the page, and then that a wish has come true.
    guide.Step(
        [] {
            // The selection is cleared when the dish is done or cooking is broken off, which ends
            // the step once no notification is busy. Basic ones are paused without limit, so they
            // stay back until Finally resumes them.
            Guide::Hush();
            GameNotificationManager::Instance().Pause(NotificationType::Basic, std::numeric_limits<float>::infinity());
        },
        [this] { return !m_selectedRecipe && !GameNotificationManager::Instance().IsBusy(); });
    guide.Finally([hold] {
        hold(false);
        GameNotificationManager::Instance().Resume(NotificationType::Basic);
    });
    guide.Start([] {
        // After a finished dish the field is already set, because OnCooked calls ExplainFirstDish
        // before it clears the selection.
        if (!UserData::HasCompletedGuide(GuideField::FoodCraft)) return Guide::End();  // the back key has broken it off
        Guide::EndWithPages(KitchenPages);
    });
}

// Runs after each cooked dish, with or without the guide, and does nothing once the field is
// completed.
void UIWhaleFoodCraft::ExplainFirstDish() {
    if (UserData::HasCompletedGuide(GuideField::FoodCraft)) return;
    Guide::Explain(CookingGuide, GuideField::FoodCraft, KitchenPages);
    Guide::Complete(GuideField::FoodCraft);
}
