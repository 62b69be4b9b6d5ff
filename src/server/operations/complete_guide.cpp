/*
 * Marks one guide as completed in the player's bit field.
 */
#include <bit>

#include "common/account/guide_field.h"
#include "common/wire/tutorial_operations.h"
#include "server/operation.h"

namespace {
WebResponse::Response CompleteGuide(Call& call, const WebRequest::CompleteGuide& request) {
    // Exactly one known bit may be set: 0 and 6 are refused. Repeating a guide changes nothing.
    if (!std::has_single_bit(static_cast<uint32_t>(request.guideID)) || (request.guideID & ~AllGuides))
        throw Refusal("There is no such guide.");
    call.account.completedGuideField |= request.guideID;
    return {};
}
const Operation operation(CompleteGuide);
}  // namespace
