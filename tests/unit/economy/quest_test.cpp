/*
 * Checks how quests count, merge with a save, follow one another and feed the season pass. The
 * fixture fills the quest tables and settings, a test loads entries of key, count and reward
 * taken, and QuestManager then turns events into counts in the shared UserData::UserQuest. Keys
 * name rows of the quest list, several of which may point to the same quest with different goals.
 * Notifications go through one global manager, which has to be emptied between checks.
 */
#include "economy_test.h"

#include "economy/quest_manager.h"
#include "player/game_event.h"
#include "player/season_pass_container.h"
#include "player/user_guides.h"
#include "ui/game_notification_manager.h"

namespace {
using testing::ElementsAre;
using Quest = QuestData::QuestType;

class QuestTest : public EconomyTest {
protected:
    void SetUp() override {
        EconomyTest::SetUp();
        // The types are written in mixed case on purpose of matching: HARVESTING and whalelevel
        // must both find their quest type.
        Rows<DSWhale_Quest>("Key,Type,Title_Kor\n1,HARVESTING,{0} hearts\n2,whalelevel,Level {0}\n3,QuarryLevelUp,\n"
                            "4,createstore,\n5,PlayGift,\n");
        // Rows 1 and 5 both point to quest 1, harvesting, with goals of 10 and 20, so one harvest
        // can move two entries.
        Rows<DSWhale_Questlist>("Key,QuestID,Value\n1,1,10\n2,2,5\n3,3,9\n4,4,1\n5,1,20\n6,5,1\n");
        Settings("MaxQuestSlotSize,4\nDefaultQuestSlotSize,3\nCameraQuestDuration,120\nFoodQuestUpadateDuration,60\n");
        Rows<DSStringtable>("Key,Text_Kor\n20005,Done\n");
    }
    static QuestContainer& Quests() { return *UserData::UserQuest; }
    // Clears what it has looked at, so each call reports only what came since the one before.
    static bool TakeToast() {
        const bool any = GameNotificationManager::Instance().Any();
        GameNotificationManager::Instance().Clear();
        return any;
    }
};

TEST_F(QuestTest, ProgressCountsUpToTheGoalAndIsToldOnce) {
    Quests().Load({{1, 8, false}, {5, 3, true}});
    EXPECT_EQ(Quests().Get(1)->Title(), "10 hearts");
    QuestManager& manager = QuestManager::Instance();
    // Entry 1 goes from 8 to 9 here, to its goal of 10 with the next event, which alone raises the
    // notification, and stays at 10 with the third.
    manager.Event(Quest::Harvesting);
    EXPECT_FALSE(TakeToast());
    manager.Event(Quest::Harvesting);
    EXPECT_TRUE(TakeToast());
    manager.Event(Quest::Harvesting);
    EXPECT_FALSE(TakeToast());
    EXPECT_EQ(Quests().Get(1)->Count, 10);
    EXPECT_EQ(Quests().Get(5)->Count, 3) << "its reward was taken";
}

TEST_F(QuestTest, SeveralAtOnceCountAsIfOneByOne) {
    Quests().Load({{1, 2, false}, {5, 0, false}});
    // Entry 1 would reach 2 + 12 = 14 and is held at its goal of 10, while entry 5 takes all 12.
    QuestManager::Instance().Count(Quest::Harvesting, 12);
    EXPECT_EQ(Quests().Get(1)->Count, 10) << "it was reached";
    EXPECT_EQ(Quests().Get(5)->Count, 12);
    EXPECT_TRUE(TakeToast());
    // Adding the largest integer to 12 must not overflow; the count ends at the goal of 20.
    QuestManager::Instance().Count(Quest::Harvesting, std::numeric_limits<int32_t>::max());
    EXPECT_EQ(Quests().Get(5)->Count, 20);
}

TEST_F(QuestTest, AStateMayFallUntilTheGoalIsReached) {
    Quests().Load({{2, 3, false}});
    // The value replaces the count instead of adding to it, so 4 may fall to 2. Once 6 has passed
    // the goal of 5 it is kept, even when 1 is reported later.
    for (const auto& [value, count] : {std::pair{4, 4}, {2, 2}, {6, 6}, {1, 6}}) {
        QuestManager::Instance().Event(Quest::WhaleLevel, value);
        EXPECT_EQ(Quests().Get(2)->Count, count);
    }
}

TEST_F(QuestTest, TheHigherCountWinsAndTheCameraKeepsItsDate) {
    Quests().Load({{1, 5, false}});
    const DateTime camera = Quests().m_nextCameraQuest;
    EXPECT_NEAR(camera.SecondsSince(Now()), 120, 0.1);
    Quests().Save();
    Later(60);
    // The saved 5 beats the loaded 3, and entry 2, which the save doesn't know, takes the loaded
    // 4. The camera's date stays where it was; counted anew it would lie 60 seconds later.
    Quests().Load({{1, 3, false}, {2, 4, false}});
    EXPECT_EQ(Quests().Get(1)->Count, 5);
    EXPECT_EQ(Quests().Get(2)->Count, 4);
    EXPECT_NEAR(Quests().m_nextCameraQuest.SecondsSince(camera), 0, 1);
    Quests().Load({{1, 7, false}});
    EXPECT_EQ(Quests().Get(1)->Count, 7);
}

TEST_F(QuestTest, TheChainGoesOnWithWhatThePlayerHasntHad) {
    const auto next = [](int32_t count) {
        std::vector<int32_t> ids;
        for (const DSWhale_Questlist* quest : Quests().NextQuestList(count)) ids.push_back(quest->Key());
        return ids;
    };
    // Two entries are still without their reward here, and the list counts as expired; the next
    // load has three, as many as DefaultQuestSlotSize, and doesn't.
    Quests().Load({{1, 10, true}, {2, 1, false}, {3, 1, false}});
    EXPECT_TRUE(Quests().HasExpired());
    EXPECT_THAT(next(5), ElementsAre(4, 5, 6));
    EXPECT_THAT(next(1), ElementsAre(4));
    Quests().Load({{1, 10, true}, {3, 1, false}, {4, 1, false}, {5, 1, false}});
    EXPECT_FALSE(Quests().HasExpired());
    // The chain isn't continued from the highest key: 2 was never had, so it comes before 6.
    EXPECT_THAT(next(5), ElementsAre(2, 6)) << "it was passed over until now";
    Quests().Load({{1}, {2}, {3}, {4}, {5}, {6}});
    EXPECT_THAT(next(5), ElementsAre());
}

TEST_F(QuestTest, WhatThePlayerOwnsIsReported) {
    Rows<DSFacilities>("Key,Type\n2,Quarry\n3,Store\n");
    Quests().Load({{2, 0, false}, {3, 0, false}, {4, 0, false}});
    Facilities().Add(2, 7, 1, 0, Now());
    Facilities().Add(3, 2, 1, 0, Now());
    UserData::Level = 4;
    // No event is sent for what was added. Refresh itself reads the player's level 4, the quarry's
    // level 7 and the one store into the counts.
    QuestManager::Instance().Refresh();
    EXPECT_EQ(Quests().Get(2)->Count, 4);
    EXPECT_EQ(Quests().Get(3)->Count, 7);
    EXPECT_EQ(Quests().Get(4)->Count, 1);
    EXPECT_EQ(QuestManager::LevelQuest("FishingHole"), Quest::FishingHoleLevelUp);
    EXPECT_EQ(QuestManager::WorkerLevelQuest("HotSpring"), Quest::HotspringWorkerLevelUp);
    EXPECT_EQ(QuestManager::LevelQuest("Landmark"), Quest::None);
}

TEST_F(QuestTest, TheSeasonPassCountsAlongOnceItsFacilityStands) {
    Rows<DSFacilities>("Key,Type\n6,Store\n");
    Rows<DSSeasonpass_Questlist>("Key,QuestID,Value\n1,1,5\n");
    Quests().Load({});
    GameEvent::UserEventSeasonPass = std::make_unique<GameEvent::EventSeasonPassData>();
    auto doing = std::make_shared<SeasonPassContainer>();
    GameEvent::UserEventSeasonPass->m_doing = doing;
    // The reference points into the container, so it shows each later change without another
    // lookup.
    const SeasonPassQuestData& quest = doing->Add(SeasonPassQuestData::Create(1, 0, false));
    QuestManager::Instance().Event(Quest::Harvesting);
    EXPECT_EQ(quest.m_count, 0);
    Facilities().Add(6, 1, 1, 0, Now());
    QuestManager::Instance().Event(Quest::Harvesting);
    EXPECT_EQ(quest.m_count, 1);
    // The facility still stands, but without the finished tutorial the count must stay at 1.
    UserData::CompetedTutorial = false;
    QuestManager::Instance().Event(Quest::Harvesting);
    EXPECT_EQ(quest.m_count, 1);
}
}  // namespace
