/*
 * Shows the dish named in the argument and offers a way to the kitchen. That shortcut leaves the
 * sea: it stops the music, changes the scene and focuses on cooking once the island has loaded.
 */
#include "sea/ui_whale_feeding_food_preview_popup.h"

#include "common/tables/whale_rows.h"
#include "core/island.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIWhaleFeedingFoodPreviewPopup);

UIWhaleFeedingFoodPreviewPopup::UIArgument UIWhaleFeedingFoodPreviewPopup::Sample() {
    // Needs at least one row in the table.
    return {.m_foodID = TableDataManager::TableOf<DSWhale_Food>().Rows().front().Key()};
}

void UIWhaleFeedingFoodPreviewPopup::OnShow() {
    UIBase::OnShow();
    if (const auto opened = GetArgument<UIArgument>()) ShowFood(opened->m_foodID);
}

// Home to the island, and into the kitchen there.
void UIWhaleFeedingFoodPreviewPopup::OnShortcut() {
    SoundManager::Instance().StopBGM(true, 0, 1);
    SceneController::Main(true, {}, [] {
        SoundManager::Instance().SetBGMVolume(1);
        Island* island = Island::Instance();
        // Without an island, only the volume is set.
        if (island)
            island->StartRoutine(island->OnWaitForSceneLoadComplete([island] { island->OnFoodCraftFocusIn(); }));
    });
}
