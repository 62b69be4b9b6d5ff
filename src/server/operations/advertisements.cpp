#include "common/tables/game_define.h"
#include "common/wire/shop_operations.h"
#include "server/server_steps.h"

// Films that were watched, and passes that stand in for them. What they bring depends on where they were offered.

namespace {
// Where an operation of its own brings it: nests, the nursery, the shops. Elsewhere only the game can.
constexpr int32_t FromServer = 0;

// Whoever has watched a film for nothing gets a pass, too.
void HoldForGame(Call& call) {
    if (call.Number(1) != FromServer)
        call.player.pledges.push_back({call.mark.number, GameDefine::AdvertisementPassItemID()});
}

WebResponse::Response WatchingAdvertisement(Call& call, const WebRequest::WatchingAdvertisement&) {
    CreditAdvertisement(call);
    HoldForGame(call);
    return {};
}
const Operation watch(WatchingAdvertisement);

WebResponse::Response AdvertisementPass(Call& call, const WebRequest::AdvertisementPass&) {
    SpendPass(call);
    CreditAdvertisement(call);
    HoldForGame(call);
    if (call.Number(1) == FromServer) ++call.player.openPasses;
    return {};
}
const Operation spend(AdvertisementPass);
}  // namespace
