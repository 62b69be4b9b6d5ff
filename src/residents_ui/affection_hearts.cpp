/*
 * Fills one heart image of a widget for each row of the affection level table.
 */
#include "residents_ui/affection_hearts.h"

#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "player/character_data.h"
#include "ui/ui_component.h"

void ShowAffectionHearts(UIComponent& widget, const CharacterData& resident) {
    const int32_t next = resident.GetAffectionLevel() + 1;
    for (const auto& level : TableDataManager::TableOf<DSCharacter_Affection_Level>()) {
        const std::string heart = GameUtil::Format("AffectionLevel-{0}", level.Key());
        widget.SetActive(heart, level.Key() <= next);
        // At level 2, hearts 1 and 2 are full, heart 3 shows the points gathered and heart 4 is
        // hidden.
        widget.GetImage(heart)->SetFillAmount(level.Key() == next ? resident.NowAffectionPointNormalize() : 1);
    }
}
