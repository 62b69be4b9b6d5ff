/*
 * Adds a child to the account once its kind, the facilities, the room and the name allow it, and
 * answers with that child. All checks come before the account is changed. Nothing is charged here.
 */
#include <algorithm>

#include "common/game_util.h"
#include "common/letters.h"
#include "common/population.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/resident_operations.h"
#include "server/operation.h"

namespace {
// A child is born at the hatchery. The game has paid for it already.
WebResponse::CreateChild CreateChild(Call& call, const WebRequest::CreateChild& request) {
    WebResponse::UserAccount& account = call.account;
    const DSCharacter* kind = RowOf<DSCharacter>(request.characterID);
    if (!kind) throw Refusal("There is no such inhabitant.");
    const auto& built = account.userFacilities;
    // Any built facility whose row is of the hatchery type will do; those without a row are passed
    // over.
    const bool hasHatchery = std::ranges::any_of(built, [](const ServerParameter::Facilities& each) {
        const auto* row = RowOf<DSFacilities>(each.facilitiesID);
        return row && GameUtil::IsSameWord(row->Type, "Hatchery");
    });
    if (!hasHatchery) throw Refusal("There is no hatchery yet.");
    if (std::ranges::count(built, kind->UnlockFacilitesID, &ServerParameter::Facilities::facilitiesID) == 0)
        throw Refusal("This inhabitant misses a facility.");
    // Children count like the grown: with a MaxCount of 3, two grown ones and one child leave no
    // place for another.
    const auto ofKind =
        std::ranges::count(account.userCharacter, kind->Key(), &ServerParameter::Character::characterID) +
        std::ranges::count(account.userChildren, kind->Key(), &ServerParameter::Child::characterID);
    if (ofKind >= kind->MaxCount) throw Refusal("There are enough inhabitants of this kind.");
    if (std::ssize(account.userCharacter) + std::ssize(account.userChildren) >= PopulationRoom(account))
        throw Refusal("Every bed is taken.");
    const std::string_view name = Letters::Trimmed(request.nickName);
    // A name that is empty after trimming is accepted, and the child is stored without one.
    if (!name.empty() && !Letters::IsName(name)) throw Refusal("A name has one to twelve letters.");

    // Despite its name, remainTime gets a moment, not a duration: born at 12:00 with 3600 seconds
    // to grow, the child has 13:00 there.
    const DateTime grown = call.now.AddSeconds(GameSetting::Int("ChildGrowthTime"));
    account.userChildren.push_back({.uid = account.uid + "-" + GameUtil::NewGuid(),
                                    .nickName = std::string(name),
                                    .characterID = kind->Key(),
                                    .remainTime = grown.ToText()});
    WebResponse::CreateChild reply;
    // A copy of the stored child, with the uid that was just made for it.
    reply.newOne = account.userChildren.back();
    return reply;
}
const Operation operation(CreateChild);
}  // namespace
