/*
 * Changes what a resident wears and whom they have as a friend, all or nothing. The wishes go into
 * a copy of the resident, and the checks throw a refusal if something about it is wrong. Only a
 * copy that has passed them all replaces the stored resident. Props, colours and moves come mixed
 * in one list of ids, and the table that knows an id tells which it is.
 */
#include <map>
#include <set>

#include "common/account/inventory.h"
#include "common/find_in.h"
#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/resident_operations.h"
#include "server/server_steps.h"

namespace {
// A resident has one thing in each place, one colour, and so many moves.
void CheckPlaces(const ServerParameter::Character& dressed) {
    std::set<std::string> taken;
    int32_t moves = 0;
    for (const int32_t id : dressed.inventory) {
        std::string place;
        if (const auto* prop = RowOf<DSCharacter_Prop>(id))
            place = GameUtil::ToLower(prop->Type);
        else if (TableDataManager::HasData<DSCharacter_Color>(id))
            place = "skin";
        else if (TableDataManager::HasData<DSCharacter_Animation>(id))
            place = "move " + std::to_string(++moves);
        else
            throw Refusal("Nobody can wear this.");
        // A colour may be in the list and in skinID, if it is the same: a skinID of 7 goes with a
        // listed 7, but not with 8. With a skinID of 0 any one colour may be listed.
        const bool isOtherColour = place == "skin" && dressed.skinID != 0 && dressed.skinID != id;
        // Two props of the same Type collide here, whatever its case. Moves don't, since each got
        // a number of its own; the limit below is for them.
        if (isOtherColour || !taken.insert(place).second) throw Refusal("Two things can't be worn in one place.");
    }
    if (moves > GameDefine::MaxPointAnimationCount) throw Refusal("Nobody remembers so many moves.");
}

// What is worn stays in the player's inventory. A thing serves one resident, a colour or a move all of them.
void CheckOwned(const WebResponse::UserAccount& account, const ServerParameter::Character& dressed) {
    if (dressed.skinID != 0 && (!TableDataManager::HasData<DSCharacter_Color>(dressed.skinID) ||
                                Inventory::Count(account, dressed.skinID) < 1))
        throw Refusal("The player doesn't have this colour.");
    // How many the player must have of each. A prop that two other residents wear needs three, one
    // of them for this resident, while a colour or a move stays at one.
    std::map<int32_t, int32_t> needed;
    for (const int32_t id : dressed.inventory) needed[id] = 1;
    for (const ServerParameter::Character& each : account.userCharacter) {
        // What this resident wore so far is about to be replaced. If it counted, keeping a thing
        // on would take a second one.
        if (each.uid == dressed.uid) continue;
        for (const int32_t id : each.inventory)
            if (needed.contains(id) && TableDataManager::HasData<DSCharacter_Prop>(id)) ++needed[id];
    }
    for (const auto& [id, count] : needed)
        if (Inventory::Count(account, id) < count) throw Refusal("The player doesn't have enough of this.");
}

void CheckOpen(const ServerParameter::Character& dressed) {
    using PartsField = ServerParameter::Character::PartsField;
    for (const int32_t id : dressed.inventory) {
        const auto* prop = RowOf<DSCharacter_Prop>(id);
        const PartsField place = prop ? GameUtil::EnumOf<PartsField>(prop->Type) : PartsField();  // 0 is always open
        // With the places 1 and 2 open the field is 3, so a place of 4 leaves 0 and is refused.
        // Comparing with the place itself, not with 0, lets a place of 0 through.
        if ((dressed.partsUnlockField & place) != place) throw Refusal("This place isn't open yet.");
    }
}

// What a resident wears from now on, and whom they have as a friend.
WebResponse::Response UpdateCharacterDeco(Call& call, const WebRequest::UpdateCharacterDeco& request) {
    ServerParameter::Character& resident = ResidentOf(call, request.characterID);
    ServerParameter::Character dressed = resident;
    dressed.skinID = request.skinID;
    dressed.friendID = request.friendID;
    dressed.inventory = request.inventory;
    CheckPlaces(dressed);
    CheckOwned(call.account, dressed);
    CheckOpen(dressed);
    if (dressed.friendID != 0 && !FindIn(call.account.userNpc, dressed.friendID, &ServerParameter::Npc::npcID))
        throw Refusal("The player has no such helper.");
    resident = std::move(dressed);
    return {};
}
const Operation operation(UpdateCharacterDeco);
}  // namespace
