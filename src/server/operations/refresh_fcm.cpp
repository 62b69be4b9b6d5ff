/*
 * Keeps the message token that the game sends, in place of the last one.
 */
#include "common/wire/account_operations.h"
#include "server/operation.h"

namespace {
WebResponse::Response RefreshFCM(Call& call, const WebRequest::RefreshFCM& request) {
    call.player.messageToken = request.token;
    return {};
}
const Operation operation(RefreshFCM);
}  // namespace
