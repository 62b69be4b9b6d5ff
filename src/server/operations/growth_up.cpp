#include <algorithm>

#include "common/kept_dates.h"
#include "common/tables/game_setting.h"
#include "common/wire/resident_operations.h"
#include "server/fresh_colour.h"
#include "server/key_maker.h"
#include "server/server_steps.h"

namespace {
// A child becomes a resident, who brings a present. Whether a film or a pass has stood in for the rest of its time is
// told by operations of their own.
WebResponse::GrowthUp GrowthUp(Call& call, const WebRequest::GrowthUp& request) {
    auto& children = call.account.userChildren;
    const auto child = std::ranges::find(children, request.childID, &ServerParameter::Child::uid);
    if (child == children.end()) throw Refusal("The player has no such child.");
    const DateTime grown = DateTime::FromText(child->remainTime);
    if (!request.ignoreTime && !HasEnded(grown, GameSetting::Int("ChildGrowthTime"), call.now))
        throw Refusal("This child is still growing.");
    if (request.ignoreTime) HonourPass(call);

    WebResponse::GrowthUp reply;
    reply.newOne = {.uid = KeyMaker::NewId(),
                    .nickName = child->nickName,
                    .skinID = FreshColour(call.account, child->characterID),
                    .characterID = child->characterID};
    if (reply.newOne.skinID != 0) reply.newOne.inventory.push_back(reply.newOne.skinID);
    call.account.userCharacter.push_back(reply.newOne);
    children.erase(child);
    reply.rewardPackageID = DrawPackage("growing_up");
    GrantPackage(call, reply.rewardPackageID);
    return reply;
}
const Operation operation(GrowthUp);
}  // namespace
