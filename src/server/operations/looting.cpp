#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/event_operations.h"
#include "server/server_steps.h"

namespace {
// What was found on the island. Treasures come by the device's own plan, so its word is taken for it.
WebResponse::Response LootingEventGet(Call& call, const WebRequest::LootingEventGet& request) {
    const auto* treasure = RowOf<DSLooting_Setting>(request.Id);
    if (!treasure) throw Refusal("There is no such treasure.");
    GrantItems(call, {{GameSetting::EventInt("LootingRewardItemID"), std::to_string(treasure->RewardItemValue)}});
    return {};
}
const Operation operation(LootingEventGet);
}  // namespace
