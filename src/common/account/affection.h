#pragma once

#include <cstdint>

// What the affection of a resident grows to with these points. It ends with the last level; what exceeds that is cut.
int32_t RaiseAffection(int32_t affection, int32_t points);
// How many levels that much affection has reached.
int32_t AffectionLevel(int32_t affection);
// The levels that all residents together need for a present of the album: it comes after those before it.
int32_t LevelsForReward(int32_t rewardID);
