/*
 * Raises a resident's affection by the amount in the request. A negative amount is refused, 0
 * passes, and RaiseAffection works out the new value from the old one.
 */
#include "common/account/affection.h"
#include "common/wire/resident_operations.h"
#include "server/server_steps.h"

namespace {
// A resident has grown fonder of the player.
WebResponse::Response UpdateCharacterAffection(Call& call, const WebRequest::UpdateCharacterAffection& request) {
    ServerParameter::Character& resident = ResidentOf(call, request.characterID);
    if (request.doing < 0) throw Refusal("Affection never shrinks.");
    resident.affection = RaiseAffection(resident.affection, request.doing);
    return {};
}
const Operation operation(UpdateCharacterAffection);
}  // namespace
