#pragma once

#include "server/operation.h"

// The flips of the day are there again, and a board if the player has none yet.
void BeginDayOfFlipCards(Call& call);
// Lays out the next board.
void DealFlipCards(ServerParameter::EventFlipCard& board);
