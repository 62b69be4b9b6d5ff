/*
 * Credits an advertisement to the player for each request and answers with an empty response.
 */
#include "server/server_steps.h"

namespace {
WebResponse::Response WatchingAdvertisement(Call& call, const WebRequest::WatchingAdvertisement&) {
    CreditAdvertisement(call);
    return {};
}
const Operation operation(WatchingAdvertisement);
}  // namespace
