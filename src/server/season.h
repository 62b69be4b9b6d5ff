#pragma once

#include "server/operation.h"

// Deals the quests of a new day.
void BeginDayOfSeason(Call& call);

// Takes back what belonged to the season before: points, taken presents and the pass. One that was bought after its
// season's end is for this one.
void TakeBackSeason(Call& call);
