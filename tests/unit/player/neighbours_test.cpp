/*
 * Checks the containers of those who live beside the player's own characters: children, animals
 * and special guests. Each is loaded from what the server sends and completed from the tables,
 * which supply names, prices and settings. The cases dwell on gaps, such as a date that can't be
 * read, a level beyond the last row or a guest without a setting.
 */
#include "player_test.h"

#include "common/wire/server_parameter.h"
#include "player/child_container.h"
#include "player/npc_container.h"
#include "player/special_container.h"

using testing::ElementsAre;
using testing::SizeIs;
using testing::StartsWith;

namespace {
using ChildContainerTest = PlayerTest;
TEST_F(ChildContainerTest, HoldsTheServersChildrenAndSomeWhoOnlyPlay) {
    Rows<DSCharacter>("Key,Type,Title_Kor\n1,Sunny,해");
    Settings("DummyChildrenCount,2\nChildGrowthTime,86400");
    Log::Capture log;
    ChildContainer children;
    // The first child has no name of its own and takes the title of character 1. Its time, 9:00 at
    // an offset of nine hours, is midnight UTC and is kept as sent, without adding
    // ChildGrowthTime. The second one's time can't be read, which logs the one error.
    children.Load({{"a", "", 1, "2026-03-06T09:00:00+09:00"}, {"b", "Bo", 1, "soon"}});
    EXPECT_THAT(KeysOf(children), ElementsAre("a", "b", StartsWith("Dummy-"), StartsWith("Dummy-")));
    EXPECT_EQ(children["a"]->m_nickName, "해");
    EXPECT_EQ(children["a"]->m_remainTime, DateTime::FromDate(2026, 3, 6));
    EXPECT_FALSE(children["a"]->m_dummy);
    EXPECT_EQ(children["b"]->m_remainTime, DateTime::Max()) << "never grows up while nobody knows when";
    EXPECT_THAT(log.Errors(), SizeIs(1));
}

using NpcContainerTest = PlayerTest;
// How many there may be, and what one more and the next level cost, by level.
TEST_F(NpcContainerTest, RoomAndPricesFollowFromTheLevel) {
    Rows<DSNpc>("Key,Type,InitRequiredItemID,InitRequiredValue\n1,Chick,3,7");
    // A row's IncreaseMaxCount counts once its level has been passed, so there is room for 1, then
    // 2 from level 3, and 4 from level 5. A price of 0 for one more means that the next row with a
    // price applies: level 1 takes 11 from level 2, level 3 takes 22 from level 4.
    Rows<DSNpc_Setting>("Key,Level,NextLevelRequiredItemID,NextLevelRequiredValue,IncreaseMaxCount,"
                        "IncreaseCountRequiredItemID,IncreaseCountRequiredValue\n"
                        "Chick,1,41,5,0,0,0\nChick,2,41,10,1,42,11\nChick,3,41,20,0,0,0\nChick,4,41,40,2,42,22");
    const struct {
        int32_t level, maxCount, oneMore, nextLevel, allLevels;
    } cases[] = {{1, 1, 11, 5, 75}, {2, 1, 11, 10, 70}, {3, 2, 11, 20, 60}, {4, 2, 22, 40, 40}, {5, 4, 22, 0, 0}};
    auto npc = NpcData::Create(1, 1, 2);
    for (const auto& each : cases) {
        EXPECT_EQ(npc->m_level, each.level);
        EXPECT_EQ(npc->m_maxCount, each.maxCount) << each.level;
        EXPECT_EQ(npc->m_increaseCountRequiredValue, each.oneMore) << each.level;
        EXPECT_EQ(npc->m_nextLevelRequiredValue, each.nextLevel) << each.level;
        EXPECT_EQ(npc->m_maxRequiredValue, each.allLevels) << each.level;
        EXPECT_EQ(npc->IsMaxLevel(), each.level == 5);
        // The last round calls this at the highest level, and the setting must still stay on the
        // last row.
        npc->LevelUp();
    }
    EXPECT_EQ(npc->m_setting->Level, 4) << "the last one there is";
    // The key is copied, as Incresse adds to the list that holds it.
    const std::string first = npc->m_npcInfo[0].m_key;
    EXPECT_NE(npc->Incresse().m_key, first);
    EXPECT_THAT(npc->m_npcInfo, SizeIs(3));
}

TEST_F(NpcContainerTest, TellsWhatThePlayerCanPayFor) {
    Rows<DSItem>("Key,Type\n41,feed");
    Rows<DSNpc>("Key,Type,InitRequiredItemID,InitRequiredValue\n1,Chick,41,9\n2,Duck,41,5");
    Rows<DSNpc_Setting>("Key,Level,NextLevelRequiredItemID,NextLevelRequiredValue\nChick,1,41,3\nDuck,1,41,50");
    NpcContainer npcs;
    npcs.Load({{1, 1, 1}});
    const struct {
        // The Chick is owned and costs 3 for its next level; the Duck is not and costs 5. Each is
        // compared with the whole stock: 5 pay for either one, so both count, although together
        // they would cost 8.
        int32_t held, create, createAndLevelUp;
    } cases[] = {{0, 0, 0}, {2, 0, 0}, {3, 0, 1}, {5, 1, 2}};
    for (const auto& each : cases) {
        UserData::UserInventory->Set(41, each.held);
        EXPECT_EQ(npcs.AbleToCreateCount(), each.create) << each.held;
        EXPECT_EQ(npcs.AbleToCreateAndLevelUpCount(), each.createAndLevelUp) << each.held;
        EXPECT_EQ(npcs.AbleToCreate(), each.create > 0) << each.held;
        EXPECT_EQ(npcs.AbleToCreateAndLevelUp(), each.createAndLevelUp > 0) << each.held;
    }
}

using SpecialContainerTest = PlayerTest;
TEST_F(SpecialContainerTest, LeavesOutWhoHasLeft) {
    Rows<DSSpecial>("Key,UseExpired,Function\n301,1,lovely\n302,1,time\n303,0,dancing");
    Rows<DSSpecial_Setting>("Key,CoolDown\nlovely,60");
    SpecialContainer specials;
    // At 10:00 the first has half an hour left and the second left a minute ago. The third stays
    // despite its old date, because UseExpired is 0 in its row.
    specials.Load({{301, "2026-03-05T10:30:00Z", "2026-03-05T08:00:00Z"},
                   {302, "2026-03-05T09:59:00Z", ""},
                   {303, "2020-01-01T00:00:00Z", ""}});
    EXPECT_THAT(KeysOf(specials), ElementsAre(301, 303));
    EXPECT_EQ(specials[301]->m_guid, "lovely-301");
    EXPECT_EQ(specials[301]->m_setting->CoolDown, 60);
    EXPECT_EQ(specials[301]->m_lastRewardDate, Today(8));
    EXPECT_EQ(specials[303]->m_setting, nullptr) << "nobody knows what they do";
}
}  // namespace
