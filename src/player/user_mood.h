#pragma once

#include <cstdint>

#include "common/date_time.h"

// The air of the island: the mood that the player chose, and the weather over it.
namespace UserData {
extern int32_t SelectedMoodID;
extern int32_t CurrentEnvironment;
extern DateTime NextUpdateEnvironmentDate;
}  // namespace UserData
