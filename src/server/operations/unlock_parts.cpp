/*
 * Sells a resident one more place, kept as a bit in partsUnlockField. The price is found by the
 * requested bit, and one without an item means that there is nothing to open.
 */
#include "common/wardrobe.h"
#include "common/wire/resident_operations.h"
#include "server/server_steps.h"

namespace {
// Opens a place of a resident for things to wear.
WebResponse::UnlockParts UnlockParts(Call& call, const WebRequest::UnlockParts& request) {
    ServerParameter::Character& resident = ResidentOf(call, request.characterID);
    const PartsPrice price = PriceOfParts(static_cast<ServerParameter::Character::PartsField>(request.partsID));
    if (price.itemID == 0) throw Refusal("There is no such place to open.");
    if ((resident.partsUnlockField & request.partsID) != 0) throw Refusal("This place is open already.");
    TakeCost(call, price.itemID, price.count);
    // The bits add up: with 1 open, buying 4 makes 5.
    resident.partsUnlockField |= request.partsID;
    WebResponse::UnlockParts reply;
    reply.partsUnlockField = resident.partsUnlockField;
    return reply;
}
const Operation operation(UnlockParts);
}  // namespace
