#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "server/operation.h"

// The live events run by themselves, in whole days of the game. What a player has of each stands in Player, beside the
// account. After its end an event sells nothing more. What was paid or reached by then, players get all the same: no
// other operation asks whether its event still runs.

// So many seasons have begun before this one.
int32_t SeasonAt(DateTime now);
// Or else it is over, or hasn't begun for them yet.
bool HasThisSeason(const Call& call);

// Whether an event of this kind has ended, and the next one hasn't begun.
bool IsOver(std::string_view eventType, DateTime now);

// What runs for this player, and until when. A season is there once they have signed in during it.
std::vector<ServerParameter::Event> EventsFor(const Call& call);

// Services alone begins a day of the events, since its reply tells the game. It also deals the first quests of a
// season, once those of the last one are counted. Answers what the player has reached on the day before, and not taken
// yet: only the game has counted that.
std::vector<ServerParameter::Item> BeginEventDay(Call& call,
                                                 const std::vector<ServerParameter::EventSeasonPassQuest>& counted);

// The first sign-in of a season begins it: only the account takes points, presents and the pass back from the game.
void BeginSeason(Call& call);
