/*
 * Checks where one game day ends and the next begins when the clock is shifted by an offset in
 * minutes, and how the last day of an offer is named.
 */
#include "player_test.h"

#include "player/daily_reset.h"

namespace {
using GameDayTest = PlayerTest;

TEST_F(GameDayTest, BeginsAtMidnightOfTheShiftedClock) {
    const struct {
        int32_t offset;
        DateTime now;
        int day, seconds;  // the next reset: the day of March, and the time until it
    } cases[] = {{0, Today(10), 6, 50'400}, {60, Today(23, 30), 7, 84'600}, {-120, Today(1), 5, 3'600}};
    for (const auto& each : cases) {
        SetNow(each.now);
        EXPECT_EQ(UserData::DailyContentsResetDate(each.offset), DateTime::FromDate(2026, 3, each.day)) << each.offset;
        EXPECT_EQ(UserData::DailyContentsResetTotalSeconds(each.offset), each.seconds) << each.offset;
    }
}

TEST_F(GameDayTest, KnowsWhetherANewDayCame) {
    const struct {
        int32_t offset;
        DateTime date;
        bool isPast;
    } cases[] = {{0, Today(1), false},    {0, Today(-1), true},       {0, DateTime::FromDate(2026, 2, 5, 10), true},
                 {60, Today(-1), false},  {0, DateTime::Min(), true}, {840, Today(9), true},
                 {840, Today(10), false}, {0, Today(10), false}};
    for (const auto& each : cases)
        EXPECT_EQ(UserData::DailyContentsResetCheck(each.offset, each.date), each.isPast)
            << each.offset << " " << each.date.ToText();
}

TEST_F(GameDayTest, NamesTheLastDayOfWhatEnds) {
    // An end at midnight sharp belongs to the day before; one minute later names the new day.
    const std::pair<DateTime, const char*> ends[]{
        {Today(23, 59), "2026/03/05"}, {Today(0).AddDays(1), "2026/03/05"}, {Today(0, 1).AddDays(1), "2026/03/06"}};
    for (const auto& [end, day] : ends) EXPECT_EQ(LastDayText(end), day) << end.ToText();
}

TEST_F(GameDayTest, TheClockRunsOnByItself) {
    // 60 frames of half a second move the clock by 30 seconds.
    Frames(60, 0.5);
    EXPECT_EQ(Now(), Today(10).AddSeconds(30));
}
}  // namespace
