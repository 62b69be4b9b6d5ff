#pragma once

#include "common/date_time.h"

struct DSSpecial;

// Whether a special visitor has something for the player at that moment. Those who leave again bring it once a day,
// those who stay whenever their cool-down is over; the tables say who brings anything at all.
bool HasSpecialGift(const DSSpecial& visitor, DateTime lastGift, DateTime now);
