#pragma once

#include "common/wire/sync_data.h"

// Puts into a request what the game did by itself since the last one, and marks the moment: the next snapshot begins
// here, and the save file is brought up to date.
void FillSnapshot(WebRequest::SyncData& request);
