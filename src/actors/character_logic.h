#pragma once

#include "player/capability_data.h"

class CharacterData;
class ChildData;
struct DSCharacter;
namespace ServerParameter {
struct Child;
}

// The rules about those who live on the whale.
class CharacterLogic {
public:
    // A child was born: it appears at the hatchery.
    static bool CreateChild(const ServerParameter::Child& child);

    // A name for a child: that of its kind, or the first of the players' language that nobody else has.
    static std::string SuggestName(const DSCharacter& kind);

    // What a resident or a child has ready for the player; false while that is nothing.
    static bool OnHarvested(const CharacterData& character, BigInt& gain, CapabilityData::HitInfo& info);
    static bool OnHarvested(const ChildData& child, BigInt& gain, CapabilityData::HitInfo& info);
    // It is collected, and the next one grows. False, and nothing done, before it is ready.
    static bool OnHarvestedGain(CharacterData& character, const BigInt& gain);
    static bool OnHarvestedGain(ChildData& child, const BigInt& gain);

    // How many of a kind live there or are on their way, and whether another one may come.
    static int32_t CountOfKind(int32_t characterID);
    static bool HasRoom(const DSCharacter& kind);
    // The same, and their house stands.
    static bool MayCome(const DSCharacter& kind);
    // Whether the player has the price of another inhabitant, once so many live there.
    static bool CanPayInhabitant(int32_t population);
    // Whether another one can move in now: there is room, somebody who is still missing, and the price.
    static bool CanMoveIn();
    // How many of the next ones the player could pay for, each by itself; 99 at most, and none where nobody can move
    // in.
    static int32_t CountPayableInhabitants();
};
