#include "facilities/level_up_show.h"

#include "bubbles/level_up_ui.h"
#include "common/game_util.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "facilities/facilities_base.h"
#include "player/facilities_data.h"
#include "scenes/main_controller.h"

void ShowLevelUp(const FacilitiesData& facility) {
    MainController* main = MainController::Instance();
    const FacilitiesBase* house = main ? main->GetFacilities(facility.Key) : nullptr;
    if (!house) return;
    const SceneObject* canvas = main->WorldSpaceCanvas();
    SceneObject* above = house->GetFloatingUITarget();
    if (LevelUpUI* level = canvas && canvas->IsActive() ? LevelUpUI::Get(above) : nullptr) {
        level->Active(above);
        level->SetText("LevelText", GameUtil::Format(Text(46), facility.Level));
        level->Play();
    }
    if (SceneObject* place = house->m_uiFieldTarget.Get())
        ResourceManager::SpawnEffect("Prefab/FX/FX_BG_level up", place->Position(), 5, place);
}
