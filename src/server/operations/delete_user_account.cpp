#include "server/operation.h"

namespace {
// Forgets the player's whale, and where else they are known. The next start begins a new one.
WebResponse::Response DeleteUserAccount(Call& call, const WebRequest::DeleteUserAccount&) {
    call.account = {};
    call.player.rotationShop = {};
    call.player.surpriseShop = Player().surpriseShop;
    call.player.provider = {};
    call.player.letters.clear();
    call.player.lastLetters = {};  // the next one is welcomed, too
    call.player.messageToken.clear();
    return {};
}
const Operation operation(DeleteUserAccount);
}  // namespace
