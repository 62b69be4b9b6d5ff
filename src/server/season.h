#pragma once

#include "server/operation.h"

// Deals other quests: none twice, none of the last deal, and none that can't be done on this island yet.
void DealSeasonQuests(Call& call);

// Takes over how far the game has counted them.
void CountSeasonQuests(Call& call, const std::vector<ServerParameter::EventSeasonPassQuest>& told);
// Pays for those that were reached and not taken, before a new day deals others. Answers what that has brought.
std::vector<ServerParameter::Item> PaySeasonQuests(Call& call);

// Deals the quests of a new day.
void BeginDayOfSeason(Call& call);

// Notes whether one of the two presents of a level was taken: the free one, or that of the pass.
bool& TakenMark(std::vector<ServerParameter::EventSeasonPassLevel>& progress, int32_t level, bool pay);

// Whether the player has been in that one before, by a clock that was wrong then or is now.
bool HasSeason(const Call& call, int32_t season);
// Takes back what belonged to the player's last season: points, taken presents and the pass. One that was bought after
// its end is for the season that begins now. That brings what was taken back with it, if anything. Presents that were
// reached in earlier seasons and not taken come in a letter.
void ChangeSeason(Call& call, int32_t next);
