#include "common/wire/account_operations.h"
#include "server/operation.h"

namespace {
// Notes another way to sign in. The token of that sign-in is the provider's business, and isn't kept.
WebResponse::Response LinkWithProvider(Call& call, const WebRequest::LinkWithProvider& request) {
    call.player.provider = {.type = request.platformType, .id = request.platformId};
    return {};
}
const Operation operation(LinkWithProvider);
}  // namespace
