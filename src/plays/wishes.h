#pragma once

#include <string>
#include <vector>

#include "engine/play/play_hand.h"

// What invites a player to a tap now, for the line `live` of plays: golden buttons first, then bubbles that pay, then
// badges, and at last the way back. It knows them by their colours alone, as a player does.
std::vector<PlayHand::Wish> WishesOfPlayer();

// What that brought them so far: facilities, levels of the whale, residents.
std::vector<std::string> GainsOfPlayer();
