/*
 * Checks how seconds become text, in words and as a clock; parts of a second are dropped and
 * negative times count as nothing.
 */
#include "hud/time_text.h"

#include <gtest/gtest.h>

// 90061 is 1d 1h 1m 1s: with a day in it, the minute and the second are left out.
TEST(TimeText, LeavesOutWhatIsZeroAndCountsDays) {
    for (const auto& [seconds, text] : {std::pair(12007.0f, "3h 20m 7s"),
                                        {10805, "3h 5s"},
                                        {3600.9f, "1h"},
                                        {720, "12m"},
                                        {59.9f, "59s"},
                                        {90061, "1d 1h"},
                                        {604800, "7d"},
                                        {0.4f, ""},
                                        {-5, ""}})
        EXPECT_EQ(TimeText(seconds), text);
}

TEST(TimeText, LooksLikeAClock) {
    EXPECT_EQ(ClockText(12007.9f), "03:20:07");
    EXPECT_EQ(ClockText(-5), "00:00:00");
}
