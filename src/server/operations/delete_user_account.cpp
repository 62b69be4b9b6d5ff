#include "server/operation.h"

namespace {
// Forgets the player's whale. The next start begins a new one.
WebResponse::Response DeleteUserAccount(Call& call, const WebRequest::DeleteUserAccount&) {
    call.account = {};
    call.player.rotationShop = {};
    call.player.surpriseShop = Player().surpriseShop;
    return {};
}
const Operation operation(DeleteUserAccount);
}  // namespace
