#pragma once

#include "server/operation.h"

// The letters that the server sends by itself: a welcome, and one each Monday. They lie in the player's box for a week.

// The letter needs a title and what is in it.
void SendLetter(Player& player, ServerParameter::Mail letter, DateTime now);
// All that lie in the box, with those that are due.
const std::vector<ServerParameter::Mail>& LettersFor(Call& call);
