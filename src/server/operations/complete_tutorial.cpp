/*
 * Sets the account's mark that the tutorial is completed; asking again changes nothing.
 */
#include "common/wire/tutorial_operations.h"
#include "server/operation.h"

namespace {
WebResponse::Response CompleteTutorial(Call& call, const WebRequest::CompleteTutorial&) {
    call.account.completedTutorial = true;
    return {};
}
const Operation operation(CompleteTutorial);
}  // namespace
