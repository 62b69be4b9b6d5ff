#pragma once

#include "common/date_time.h"

struct DSSpecial;

// Whether a special visitor has something for the player at that moment. Those who leave again bring it once a day,
// those who stay whenever their cool-down is over; the tables say who brings anything at all. What waited when the time
// of the first was over is still there to take, but nothing more comes.
bool HasSpecialGift(const DSSpecial& visitor, DateTime lastGift, DateTime leaves, DateTime now);
