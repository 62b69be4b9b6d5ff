#include "server/server_steps.h"

namespace {
// A pass stands in for an advertisement. What that brings depends on where it was offered, and comes from there.
WebResponse::Response AdvertisementPass(Call& call, const WebRequest::AdvertisementPass&) {
    SpendPass(call);
    CreditAdvertisement(call);
    return {};
}
const Operation operation(AdvertisementPass);
}  // namespace
