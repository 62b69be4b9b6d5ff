#pragma once

#include "server/operation.h"

// Deals other quests: none twice, none of the last deal, and none that can't be done on this island yet.
void DealSeasonQuests(Call& call);

// Deals the quests of a new day.
void BeginDayOfSeason(Call& call);

// Takes back what belonged to the player's last season: points, taken presents and the pass. One that was bought after
// its end is for the season that begins now.
Player::PastSeason TakeBackSeason(Call& call);
void GiveBackSeason(Call& call, const Player::PastSeason& past);
