#include "common/account/new_account.h"
#include "common/wire/account_operations.h"
#include "server/key_maker.h"
#include "server/live_events.h"
#include "server/operation.h"

namespace {
// Opens an account for a player who has none. One that is there is answered as it is.
WebResponse::CreateUserAccount CreateUserAccount(Call& call, const WebRequest::CreateUserAccount&) {
    if (!call.player.HasAccount()) call.account = NewAccount(KeyMaker::NewId(), call.now);
    BeginSeason(call);
    return {{}, call.account};
}
const Operation operation(CreateUserAccount);
}  // namespace
