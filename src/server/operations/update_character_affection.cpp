#include <algorithm>

#include "common/account/affection.h"
#include "server/operation.h"

namespace {
// A resident has grown fonder of the player.
WebResponse::Response UpdateCharacterAffection(Call& call, const WebRequest::UpdateCharacterAffection& request) {
    auto& residents = call.account.userCharacter;
    const auto resident = std::ranges::find(residents, request.characterID, &ServerParameter::Character::uid);
    if (resident == residents.end()) throw Refusal("The player has no such resident.");
    if (request.doing < 0) throw Refusal("Affection never shrinks.");
    resident->affection = RaiseAffection(resident->affection, request.doing);
    return {};
}
const Operation operation(UpdateCharacterAffection);
}  // namespace
