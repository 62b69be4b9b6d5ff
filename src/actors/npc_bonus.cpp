/*
 * Turns the capabilities of a helper's level into text, leaving out those without an ID, a value
 * or a row in the table. IDs and values are matched by index, so both lists must be of one length.
 */
#include "actors/npc_bonus.h"

#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"

std::string BonusLines(const DSNpc_Setting* level) {
    std::string lines;
    if (!level) return lines;
    for (size_t i = 0; i < level->CapabilityID.size(); ++i) {
        if (level->CapabilityID[i] == 0 || level->CapabilityValue[i] == 0) continue;
        const auto* capability = TableDataManager::GetData<DSCapability>(level->CapabilityID[i]);
        if (!capability) continue;
        if (!lines.empty()) lines += '\n';
        lines += GameUtil::Format(Localization::GetText(capability->Desc_), level->CapabilityValue[i]);
    }
    return lines;
}
