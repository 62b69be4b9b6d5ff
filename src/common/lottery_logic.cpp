/*
 * Draws four secure bytes and scales them to a percentage or a range.
 */
#include "common/lottery_logic.h"

#include <array>

#include "engine/random.h"

int32_t RandomGenerater::GenRandomValue() {
    std::array<uint8_t, 4> bytes{};
    Random::FillSecure(bytes);
    const uint32_t drawn = uint32_t(bytes[0]) << 24 | uint32_t(bytes[1]) << 16 | uint32_t(bytes[2]) << 8 | bytes[3];
    // Divided by the largest 32-bit number, so 10,000,000 itself can come up.
    return static_cast<int32_t>(drawn / 4'294'967'295.0 * 10'000'000);
}

float RandomGenerater::GetNumber() { return static_cast<float>(GenRandomValue() / 100'000.0); }

// max may not lie below min. From 2 to 5, a drawn 7 gives 2 + 7 % 4 = 5.
int32_t RandomGenerater::GetNumber(int32_t min, int32_t max) { return min + GenRandomValue() % (max - min + 1); }
