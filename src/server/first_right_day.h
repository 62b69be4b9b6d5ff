#pragma once

class DateTime;
struct Player;

// What a player has got by a clock that was years behind lasts from the first day on when it is right.
void CountFromFirstRightDay(Player& player, DateTime now);
