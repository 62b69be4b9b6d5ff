/*
 * Runs HasSpecialGift over a list of cases, with the tables rebuilt for each one: a setting for
 * the start of the day, one function with its daily number and cool-down, and one special who
 * leaves or stays. Those who leave go by the day, those who stay by the cool-down.
 */
#include "common/special_gift.h"

#include "../player/player_test.h"

namespace {
using SpecialGiftTest = PlayerTest;

TEST_F(SpecialGiftTest, ComesOnceADayFromWhoLeavesAndAfterACoolDownFromWhoStays) {
    constexpr bool Leaves = true, Stays = false;
    // Hours past 23 run into the following days: Today(26) is 2 o'clock tomorrow. A stay that ends
    // then has seen a new day since the gift at Today(10), one that ends at Today(20) hasn't. A
    // cool-down of 60 isn't over at 10:00 after a gift at 9:00, but is at 10:01.
    const struct {
        const char* function;
        bool leaves;
        int daily, coolDown;
        DateTime last, now;
        bool isDue;
        DateTime end = DateTime::Max();  // of their stay
    } cases[] = {
        {"bling", Leaves, 1, 0, DateTime::Min(), Today(10), true},
        {"Bling", Leaves, 1, 0, Today(0), Today(23, 59), false},
        {"bling", Leaves, 1, 0, Today(23, 59), Today(24), true},
        {"bling", Leaves, 1, 0, Today(10), Today(60), true, Today(26)},  // which waited when their time was over
        {"bling", Leaves, 1, 0, Today(10), Today(60), false, Today(20)},
        {"bling", Leaves, 1, 0, Today(30), Today(60), false, Today(26)},
        {"bling", Leaves, 0, 60, DateTime::Min(), Today(10), false},
        {"bling", Stays, 1, 60, DateTime::Min(), Today(10), false},
        {"lovely", Stays, 0, 60, DateTime::Min(), Today(10), true},
        {"lovely", Stays, 0, 60, Today(9), Today(10), false},
        {"luxury", Stays, 0, 60, Today(9), Today(10, 1), true},
        {"luxury", Stays, 1, 0, DateTime::Min(), Today(10), false},
        {"luxury", Leaves, 1, 60, DateTime::Min(), Today(10), false},
        {"time", Stays, 1, 60, DateTime::Min(), Today(10), false},
        {"business", Leaves, 1, 60, DateTime::Min(), Today(10), false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("case {}, {}", &each - cases, each.function));
        TableDataManager::Instance().ClearData();
        // With no offset the day turns at midnight, between Today(23, 59) and Today(24).
        Settings("DailyContentsUpdateOffset,0");
        Rows<DSSpecial_Setting>(
            fmt::format("Key,DailyContents,CoolDown\n{},{},{}", each.function, each.daily, each.coolDown));
        Rows<DSSpecial>(fmt::format("Key,UseExpired,Function\n1,{},{}", each.leaves ? 1 : 0, each.function));
        EXPECT_EQ(HasSpecialGift(*TableDataManager::GetData<DSSpecial>(1), each.last, each.end, each.now), each.isDue);
    }
}
}  // namespace
