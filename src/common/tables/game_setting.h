#pragma once

#include <cstdint>
#include <string_view>

#include "common/big_int.h"

// The numbers that designers tune, by name. One that is missing or no number is logged and reads as 0.
//     const int seconds = GameSetting::Int("CameraQuestDuration");
class GameSetting {
public:
    static int32_t Int(std::string_view name);
    static float Float(std::string_view name);
    static BigInt Amount(std::string_view name);
    static int32_t EventInt(std::string_view name);  // of the live events
};
