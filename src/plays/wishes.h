#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/play/curious_player.h"

// What invites a player to a tap now, for the line `live` of plays: golden buttons first, then bubbles that pay, then
// badges, and at last the way back. It knows them by their colours alone, as a player does.
std::vector<CuriousPlayer::Wish> WishesOfPlayer();

// Where a guide shows them what to do, for the line `follow`: the small hand on what somebody says, the large one, or
// the button that leads on from what a guide has opened.
std::optional<CuriousPlayer::Request> RequestToPlayer();

// Whether all of the island lies open to them: no guide, and nothing that has to be closed first.
bool IsPlayerFree();

// What they can't understand: an open list with nothing in it, and no word that says why. Mostly there is nothing.
std::string ComplaintOfPlayer();

// The page of a guide that they have to read, by its title. The first lessons don't count, nor does what answers a tap.
std::string PageBeforePlayer();

// What that brought them so far: facilities, levels of the whale, residents.
std::vector<std::string> GainsOfPlayer();
