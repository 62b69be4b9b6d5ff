/*
 * Checks DateTime as text, as Unix seconds, in its saved form and at the ends of its range. Times
 * are held in UTC, and arithmetic that would leave the years 1 to 9999 stops at Min or Max.
 */
#include "common/date_time.h"

#include <gtest/gtest.h>

#include "engine/world.h"

namespace {
TEST(DateTime, ReadsWhatServersWrite) {
    // An offset is subtracted to reach UTC: 20:30 at -03:30 is midnight of the next day. A text
    // without an offset counts as UTC. Fractions are cut after seven digits, not rounded.
    const struct {
        const char* text;
        const char* utc;  // null: refused
    } cases[] = {
        {"2024-01-01T09:00:00+09:00", "2024-01-01T00:00:00+00:00"},
        {"2023-12-31T20:30:00.25-0330", "2024-01-01T00:00:00.25+00:00"},
        {"2024-02-29 10:11", "2024-02-29T10:11:00+00:00"},
        {"2024-02-29T10:11:12.12345678Z", "2024-02-29T10:11:12.1234567+00:00"},
        {"0001-01-01T00:00:00+00:00", "0001-01-01T00:00:00+00:00"},
        {"0001-01-01T00:00:00+09:00", "0001-01-01T00:00:00+00:00"},  // stops at the first moment
        {"9999-12-31T23:59:59-01:00", "9999-12-31T23:59:59.9999999+00:00"},
        {"2023-02-29", nullptr},
        {"2024-01-01T24:00:00", nullptr},
        {"2024-01-01T10:00:00+", nullptr},
        {"2024-01-01T10:00:00 ", nullptr},
        {"tomorrow", nullptr},
        {"", nullptr},
    };
    for (const auto& each : cases) {
        DateTime time;
        EXPECT_EQ(DateTime::Parse(each.text, time), each.utc != nullptr) << each.text;
        if (each.utc) EXPECT_EQ(time.ToText(), each.utc) << each.text;
    }
}

TEST(DateTime, CountsFromBothEpochs) {
    const DateTime time = DateTime::FromDate(2024, 1, 1);
    EXPECT_EQ(time.ToWholeUnixSeconds(), 1704067200);
    EXPECT_EQ(DateTime::FromUnixSeconds(1704067200), time);
    EXPECT_EQ(time.DayOfWeek(), 1);
    // Half a second before the epoch is -0.5, which goes down to -1 and not toward zero.
    EXPECT_EQ(DateTime::FromDate(1969, 12, 31, 23, 59, 59).AddSeconds(0.5).ToWholeUnixSeconds(), -1);
    EXPECT_EQ(time.AddHours(25.5).Midnight(), DateTime::FromDate(2024, 1, 2));
}

TEST(DateTime, SavesNothingForNever) {
    const DateTime time = DateTime::FromDate(2024, 1, 1);
    EXPECT_EQ(time.AddSeconds(0.9).ToSaved(), 1704067200u);
    EXPECT_EQ(DateTime::Min().ToSaved(), 0u);
    EXPECT_EQ(DateTime::FromSaved(1704067200, DateTime::Max()), time);
    // The second argument is what comes back for a number that is no time: 0, or one past the last
    // year. 2^40 seconds are over 34,000 years.
    for (const uint64_t none : {uint64_t(0), uint64_t(1) << 40, ~uint64_t(0)})
        EXPECT_EQ(DateTime::FromSaved(none, time), time) << none;
}

TEST(DateTime, VirtualTimeAlwaysBeginsOnTheSameMorning) {
    EXPECT_EQ(DateTime::DeviceNow(), DateTime::PlayBegins());
    // World::Frame moves the virtual clock by the seconds it is given, so the check of the
    // starting moment has to come before it.
    World::Frame(0.5);
    EXPECT_EQ(DateTime::DeviceNow(), DateTime::PlayBegins().AddSeconds(0.5));
}

TEST(DateTime, StopsAtItsEnds) {
    EXPECT_EQ(DateTime::Min().AddSeconds(-1), DateTime::Min());
    EXPECT_EQ(DateTime::Max().AddDays(1e300), DateTime::Max());
    EXPECT_EQ(DateTime::Max().Year(), 9999);
    // Four million days are about 10,950 years, more than the calendar holds.
    EXPECT_EQ(DateTime::Min().AddDays(4e6), DateTime::Max());
}
}  // namespace
