#include "common/find_in.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/whale_growth.h"
#include "common/wire/whale_operations.h"
#include "server/server_steps.h"

namespace {
// The whale eats a dish, which may raise one of its skills. All else that it brings, the game counts itself.
WebResponse::Response Feeding(Call& call, const WebRequest::Feeding& request) {
    const DSWhale_Food* food = RowOf<DSWhale_Food>(request.foodID);
    if (!food) throw Refusal("The whale doesn't eat this.");
    auto* skill = FindIn(call.account.userWhaleStatus, food->statusID, &ServerParameter::WhaleStatus::whaleStatusID);
    if (food->statusID != 0 && (!skill || !SkillLevel(food->statusID, skill->level + 1)))
        throw Refusal("The whale has nothing more to learn from this.");
    TakeCost(call, food->Key(), 1);
    if (food->statusID != 0)
        ++skill->level;
    else
        call.player.pledges.push_back({call.mark.number, food->Key()});
    return {};
}
const Operation operation(Feeding);
}  // namespace
