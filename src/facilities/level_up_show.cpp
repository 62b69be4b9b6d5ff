/*
 * Looks up the house by the facility's key and gives two signs of its new level: the rising text
 * and the sparks. Without an island or that house nothing happens.
 */
#include "facilities/level_up_show.h"

#include "bubbles/level_up_ui.h"
#include "common/game_util.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "facilities/facilities_base.h"
#include "player/facilities_data.h"

void ShowLevelUp(const FacilitiesData& facility) {
    Island* island = Island::Instance();
    const FacilitiesBase* house = island ? island->GetFacilities(facility.Key) : nullptr;
    if (!house) return;
    const SceneObject* canvas = island->WorldSpaceCanvas();
    SceneObject* above = house->GetFloatingUITarget();
    // On a hidden canvas the text is left out, but the sparks still come.
    if (LevelUpUI* level = canvas && canvas->IsActive() ? LevelUpUI::Get(above) : nullptr) {
        level->Active(above);
        level->SetText("LevelText", GameUtil::Format(Text(Words::Level), facility.Level));
        level->Play();
    }
    if (SceneObject* place = house->m_uiFieldTarget.Get())
        ResourceManager::SpawnEffect("Prefab/FX/FX_BG_level up", place->Position(), 5, place);
}
