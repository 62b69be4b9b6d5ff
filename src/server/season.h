#pragma once

#include "server/operation.h"

// Deals other quests: none twice, none of the last deal, and none that can't be done on this island yet.
void DealSeasonQuests(Call& call);

// Takes over how far the game has counted them.
void CountSeasonQuests(Call& call, const std::vector<ServerParameter::EventSeasonPassQuest>& told);
// What those bring that were reached and not taken, before a new day deals others. They count as taken from now on.
std::vector<ServerParameter::Item> TakeSeasonRewards(Call& call);

// Deals the quests of a new day.
void BeginDayOfSeason(Call& call);

// Notes whether one of the two presents of a level was taken: the free one, or that of the pass.
bool& TakenMark(std::vector<ServerParameter::EventSeasonPassLevel>& progress, int32_t level, bool pay);

// Whether the player has been in that one before, by a clock that was wrong then or is now.
bool HasSeason(const Call& call, int32_t season);
// Takes back what belonged to the player's last season: points, taken presents and the pass. The one that begins now
// brings what was taken back with it, if anything.
void ChangeSeason(Call& call, int32_t next);
// Once the game has told how far it has counted the last quests of that season, what they bring counts there as well.
// Presents that were reached in earlier seasons and not taken come in a letter. Answers what isn't points.
std::vector<ServerParameter::Item> EndSeason(Call& call);

// Of a product that was just delivered. If it is the pass, and was paid in a season that the player has left since, it
// counts there, and its presents come in a letter.
void KeepPassInItsSeason(Call& call, int32_t productID, DateTime paid);
