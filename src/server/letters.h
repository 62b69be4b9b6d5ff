#pragma once

#include "server/operation.h"

struct LocalizedText;

// The letters that the server sends by itself: a welcome, and one each Monday. They lie in the player's box for a week.

// A text of the tables as letters have it: language to title.
std::string TitleOf(const LocalizedText& text);
std::string TitleOf(int32_t textID);
// The letter needs a title and what is in it, and an end if it doesn't lie there for a week.
void SendLetter(Player& player, ServerParameter::Mail letter, DateTime now);
// As if it had been sent at that moment.
void Redate(ServerParameter::Mail& letter, DateTime sent);
// All that lie in the box now, with those that are due.
std::vector<ServerParameter::Mail> LettersFor(Call& call);
