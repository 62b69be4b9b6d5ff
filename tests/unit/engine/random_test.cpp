/*
 * Checks that a seed repeats the draws and that a range keeps its ends, the latter with a fixed
 * source in place of chance.
 */
#include "engine/random.h"

#include <gmock/gmock.h>

namespace {
TEST(Random, ASeedRepeatsBothSources) {
    const auto draw = [] {
        Random::Seed(7);
        return std::tuple(Random::Between(0, 1'000'000), Random::Unit(), Random::Secure(), Random::Secure());
    };
    EXPECT_EQ(draw(), draw());
}

TEST(Random, TheEndsOfARangeAreAsPromised) {
    // The least and the greatest draw reach the ends. Whole numbers leave the upper one out, so -3
    // to 4 gives 3 at most, while floats include it.
    for (const uint64_t drawn : {uint64_t(0), UINT64_MAX}) {
        Random::SetSource([=] { return drawn; });
        EXPECT_EQ(Random::Between(-3, 4), drawn ? 3 : -3);
        EXPECT_EQ(Random::Between(INT32_MIN, INT32_MAX), drawn ? INT32_MAX - 1 : INT32_MIN);
        EXPECT_EQ(Random::Between(5, 5), 5);
        EXPECT_EQ(Random::Between(0.1f, 0.7f), drawn ? 0.7f : 0.1f);
        EXPECT_EQ(Random::Chance(0), false);
        EXPECT_EQ(Random::Chance(1), true);
    }
}
}  // namespace
