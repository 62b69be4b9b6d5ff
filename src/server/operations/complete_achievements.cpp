/*
 * Pays the reward for the present level of one achievement, moves it up a level, and answers with
 * the whole list. The row of the achievement names a type, and that type with the level leads to
 * the goal.
 */
#include "common/account/inventory.h"
#include "common/account/quests.h"
#include "common/find_in.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/quest_operations.h"
#include "server/operation.h"

namespace {
// Pays for a level whose goal is reached. The count stays: the goals of all levels count from the beginning.
WebResponse::RefreshAchievements CompleteAchievements(Call& call, const WebRequest::CompleteAchievements& request) {
    // Comes before the search, because the pointer found below leads into this list.
    FillAchievements(call.account);
    auto& achievements = call.account.userAchievements;
    auto* achievement = FindIn(achievements, request.achievementsID, &ServerParameter::Achievements::achievementsID);
    const auto* row = RowOf<DSWhale_Achievements>(request.achievementsID);
    if (!achievement || !row) throw Refusal("There is no such achievement.");
    const auto* goal = RowsOf<DSWhale_Achievementslist>(row->Type).AtLevel(achievement->level);
    if (!goal) throw Refusal("All of this was achieved.");
    if (achievement->count < goal->Value) throw Refusal("This isn't achieved yet.");
    Inventory::Give(call.account, goal->RewardItemID, goal->RewardItemCount);
    // One request pays one level. With goals of 10 and 30 and a count of 35, two requests are
    // needed, and a third finds no goal unless another level follows.
    ++achievement->level;
    return {{}, achievements};
}
const Operation operation(CompleteAchievements);
}  // namespace
