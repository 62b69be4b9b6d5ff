#include "server/server_steps.h"

namespace {
constexpr int32_t InNestsAndNursery = 0;  // where an operation of its own brings what the pass was for

// A pass stands in for an advertisement. What that brings depends on where it was offered, and comes from there.
WebResponse::Response AdvertisementPass(Call& call, const WebRequest::AdvertisementPass&) {
    SpendPass(call);
    CreditAdvertisement(call);
    if (call.Number(1) == InNestsAndNursery) ++call.player.openPasses;
    return {};
}
const Operation operation(AdvertisementPass);
}  // namespace
