#pragma once

#include <cstdint>

// What the affection of a resident grows to with these points. It ends with the last level; what exceeds that is cut.
int32_t RaiseAffection(int32_t affection, int32_t points);
