#pragma once

#include "server/operation.h"

// The letters that the server sends by itself: a welcome, and one each Monday. They lie in the player's box for a week.

// The letter needs a title and what is in it.
void SendLetter(Player& player, ServerParameter::Mail letter, DateTime now);
// A film that began before the end of a letter may run across it.
inline constexpr int32_t HoursOfGrace = 1;
// All that lie in the box, with those that are due.
const std::vector<ServerParameter::Mail>& LettersFor(Call& call);
