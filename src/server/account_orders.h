#pragma once

#include <span>
#include <string>
#include <string_view>

#include "common/date_time.h"

struct Player;

// What a test wants a player to have. Items and facilities go by their id or their English name:
//     give ITEM COUNT           something on top of what is there, special visitors themselves, too; take does the
//                               opposite, as far as there is any
//     level NUMBER              of the whale
//     residents NUMBER          who live there, at least
//     affection NUMBER          of each resident, in points, at least
//     facility FACILITY LEVEL   builds it, or raises it to that level
//     quest NUMBER              is the next one: all before it are done
//     deal NUMBER               is a quest that the season has dealt for today, in place of the first of them
//     quests reached            those that the season has dealt for today
//     letter TITLE ITEM COUNT   lies in their box, with that in it
//     cards                     of the picnic lie anew, each beside its twin
//     guides BITS               are still ahead of the player, and no others; all are the word for all (guide_field.h)
bool IsAccountOrder(std::string_view word);
std::string AccountOrders();  // their first words
// Answers what was expected instead, and leaves the player alone, when such a line can't be followed.
std::string FollowAccountOrder(std::span<const std::string> words, Player& player, DateTime now);
