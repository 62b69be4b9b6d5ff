/*
 * Checks which events run at a given time and how their progress on the device is joined with the
 * server's reply. GameEvent keeps its state in static members: a Load for each kind of reply fills
 * them, and Save writes the season pass counts that a later Load compares with the server's.
 */
#include "player_test.h"

#include "common/wire/server_parameter.h"
#include "player/game_event.h"
#include "player/season_pass_container.h"

using testing::SizeIs;

namespace {
using GameEventTest = PlayerTest;

TEST_F(GameEventTest, KnowsWhatRunsNow) {
    Rows<DSGameevent>("Key,EventType\n1,Looting\n2,flipcard\n3,seasonpass");
    // The clock stands at 10:00. "a" is open for another half hour, "b" isn't open, and "c" ends
    // right now; an end is exclusive, so only "a" counts.
    GameEvent::Load({{"a", 1, true, "2026-03-05T10:30:00Z"},
                     {"b", 2, false, "2026-03-06T10:00:00Z"},
                     {"c", 3, true, "2026-03-05T10:00:00Z"}});
    EXPECT_THAT(GameEvent::GetEvents(), SizeIs(1));
    EXPECT_EQ(GameEvent::GetEvent(1)->m_id, "a");
    // The row says "Looting", so the type is found regardless of case.
    EXPECT_TRUE(GameEvent::Has("looting"));
    EXPECT_FALSE(GameEvent::Has("flipcard")) << "it isn't open";
    EXPECT_FALSE(GameEvent::Has("seasonpass")) << "it ends at this moment";
    SetNow(Today(10, 30));
    EXPECT_FALSE(GameEvent::Has("looting"));
}

TEST_F(GameEventTest, ReplacesTreasuresWhoseTimeIsOver) {
    // A lower bound of 60 and an upper one of 61 leave just 60 seconds to draw, which makes the
    // next spawn exactly 10:01.
    Rows<DSLooting_Setting>("Key,Weight,SpawnTimeMin,SpawnTimeMax\n7,1,60,61");
    EventSettings("LootingLimitedSpawnCount,3\nLootingModelLifeTime,100");
    auto& treasures = GameEvent::EventLootingData::Models;
    // With a life of 100 seconds the first treasure is one second too old and the other has half
    // its life left. The kept one stays in front and two new ones fill the list up to the limit of
    // 3.
    treasures = {{1, 5, Today(10).AddSeconds(-101)}, {2, 6, Today(10).AddSeconds(-50)}};
    GameEvent::Load(ServerParameter::EventLooting{"seed", 2, ""});
    ASSERT_THAT(treasures, SizeIs(3));
    EXPECT_EQ(treasures[0].m_id, 2);
    EXPECT_EQ(treasures[1].m_id, 7);
    EXPECT_EQ(treasures[1].m_spawnID, 0);
    EXPECT_EQ(treasures[1].m_nextSpawnTime, Today(10, 1));
    EXPECT_TRUE(GameEvent::EventLootingData::Consume(6));
    // A treasure can be taken once; the second try finds no spawn 6.
    EXPECT_FALSE(GameEvent::EventLootingData::Consume(6));
}

struct SeasonPassTest : GameEventTest {
    SeasonPassTest() {
        Rows<DSWhale_Quest>("Key,Type,Title_Kor\n4,Harvesting,{0}번");
        Rows<DSSeasonpass_Questlist>("Key,QuestID,Value\n1,4,10\n2,4,10\n3,4,10");
        EventSettings("SeasonPassProductID,1005");
    }
    // Each quest is given by its id, whether its reward was taken, and the server's count. The
    // result is the container that is live after this load, so tests fetch their quests from it
    // anew.
    static SeasonPassContainer& Load(std::vector<ServerParameter::EventSeasonPassQuest> doing, bool reset = false) {
        GameEvent::Load(ServerParameter::EventSeasonPass{"", {{1, true, false}}, 0, "", std::move(doing)}, reset);
        return *GameEvent::UserEventSeasonPass->m_doing;
    }
};

TEST_F(SeasonPassTest, TheHigherCountOfTheDayWins) {
    SeasonPassContainer& quests = Load({{1, false, 0}, {2, false, 0}});
    // The device saves 7 and 3 and the server then says 5 for both: the higher one wins, giving 7
    // and 5.
    quests[1]->Set(7);
    quests[2]->Set(3);
    GameEvent::Save();

    SeasonPassContainer& later = Load({{1, false, 5}, {2, false, 5}, {3, true, 5}});
    EXPECT_EQ(later[1]->m_count, 7);
    EXPECT_EQ(later[2]->m_count, 5);
    EXPECT_EQ(later[3]->m_count, 5);
    EXPECT_THAT(later.Get(QuestData::QuestType::Harvesting), SizeIs(2)) << "the third one's reward was taken";
    EXPECT_EQ(later[1]->Title(), "10번");
    EXPECT_EQ(GameEvent::SeasonPassProductID, 1005);

    // With reset the saved 7 no longer counts, and the server's 2 stands though it is lower.
    EXPECT_EQ(Load({{1, false, 2}}, true)[1]->m_count, 2) << "after a new deal";
    GameEvent::Save();
    GameEvent::UserEventSeasonPass->m_doing->Get(1)->Set(9);
    GameEvent::Save();
    // Midnight has come, so the 9 saved the day before must not be carried over.
    SetNow(Today(24));
    EXPECT_EQ(Load({{1, false, 0}})[1]->m_count, 0) << "on the next day";
}

TEST_F(SeasonPassTest, CountsUpToItsGoal) {
    SeasonPassQuestData& quest = *Load({{1, false, 0}})[1];
    quest.Set(9);
    // Below its goal a quest takes a lower count too. Once it has reached 10 it is finished, and
    // neither Increse nor Set moves it.
    quest.Set(8);
    EXPECT_EQ(quest.m_count, 8);
    quest.Set(10);
    quest.Increse();
    quest.Set(1);
    EXPECT_EQ(quest.m_count, 10);
}

TEST_F(SeasonPassTest, StaysOutOfTheFileOfAnotherPlayer) {
    Load({{1, false, 7}});
    // The prefs and the tag now belong to Bob while the quests in memory are still those loaded
    // before, and Save must not write them into his file.
    UserPrefs::Init("bob");
    UserData::Tag = "bob";
    GameEvent::Save();
    EXPECT_FALSE(UserPrefs::HasKey("SeasonPassContainer"));
}
}  // namespace
