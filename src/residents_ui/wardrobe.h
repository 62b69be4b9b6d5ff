#pragma once

#include <string>

#include "common/big_int.h"
#include "net/callback.h"
#include "player/character_data.h"

class CharacterBaseModel;
class CharacterModel;
class UIComponent;
struct DSCharacter_Color;
struct DSCharacter_Prop;

// What all screens that dress residents do. Their record, their looks and the player's stock change at once; then the
// screen is locked until the server has confirmed it.
namespace Wardrobe {
BigInt Owned(int32_t itemID);                           // by the player: in the wardrobe and on all residents
bool Wears(const CharacterData& resident, int32_t id);  // or, of a move, has learned it

// Tells the server all that they wear, and their friend. The screen is unlocked before the callback.
void Send(const CharacterData& resident, Callback<> confirmed = {});

// Puts it on, or takes off what is worn already, and tells the server. Nothing of the last preview stays. For a present
// they thank the player, once the server has confirmed it.
void Wear(CharacterModel& resident, const DSCharacter_Prop& prop, bool isPresent = true);
void Wear(CharacterModel& resident, const DSCharacter_Color& color, bool isPresent = true);
// They grow fonder of the player for something new to wear: when they have wished for it, and else once for each kind
// of thing.
void Thank(CharacterModel& resident, const DSCharacter_Prop& prop);
void Thank(CharacterModel& resident, const DSCharacter_Color& color);

// Whoever wears the player's last one is asked to give it back. False when nobody does.
bool AskForReturn(const DSCharacter_Prop& prop);

// The resident whose friend a helper is. Null for one who has none, and for a host of another kind.
CharacterModel* FriendOf(const CharacterBaseModel* helper);
int32_t DaysOfFriendship(const CharacterData& resident);  // the first day counts
// Their friend goes their own way, but stays in the record. One who is somebody else's by now stays there.
void LetFriendGo(CharacterModel& resident);
// The same, and the record forgets them; the server hears of it with the next Send.
void EndFriendship(CharacterModel& resident);

int32_t CountMoves(const CharacterData& resident);
std::string MovesText(const CharacterData& resident);  // "Moves 3/5"
// Who knows too many forgets the first. False when nothing has changed.
bool Learn(CharacterModel& resident, int32_t moveID);
bool Forget(CharacterModel& resident, int32_t moveID);

inline bool IsOpen(const CharacterData& resident, CharacterData::PartsField parts) {
    return (resident.m_partsUnlockField & parts) != 0;
}
// Asks whether to pay for a closed place, or says that there is too little.
void UnlockParts(const CharacterData& resident, CharacterData::PartsField parts, int32_t positiveText);

// What the lists of a wardrobe show. The screens number them in ways of their own.
enum class Kind : uint8_t { Color, SpecialSkin, Head, Face, Back, Foot, Moves, Friends };
std::string_view PlaceOf(Kind kind);                      // as the tables call it; empty for what isn't worn in a place
CharacterData::PartsField PartsOf(Kind kind);             // of the three that are paid for; 0 for all others
bool IsClosed(const CharacterData& resident, Kind kind);  // until it is paid for, or something else has come

// The lower edge of a list: tabs, or its title.
void ShowBar(UIComponent& screen, const CharacterData& resident, Kind kind);
// What stands in the way of a closed list. Else what the magic school does for it.
void ShowBarrier(UIComponent& screen, const CharacterData& resident, Kind kind);
// What waits for a closed list is told by a message.
void ExplainBarrier(Kind kind);
// What the tabs tell: which have something new, and how much waits behind those that are closed.
void MarkNew(UIComponent& screen);
void CountOwned(UIComponent& screen, const CharacterData& resident);
}  // namespace Wardrobe
