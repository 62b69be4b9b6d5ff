#include "common/wire/account_operations.h"
#include "server/operation.h"

namespace {
// Forgets the player's whale, and where else they are known. The next start begins a new one, which no payment that was
// honoured before counts for.
WebResponse::Response DeleteUserAccount(Call& call, const WebRequest::DeleteUserAccount&) {
    Player& player = call.player;
    player = Player{.id = std::move(player.id),
                    .signIns = player.signIns,
                    .redeemed = std::move(player.redeemed),
                    .dayOffset = player.dayOffset};
    return {};
}
const Operation operation(DeleteUserAccount);
}  // namespace
