/*
 * Follows economy requests from the call to the applied reply, with a fake connection in place of
 * a server. A test sets up what the player owns, makes the request, looks at the body that was
 * sent and then answers by hand, so it can check the state both before and after the reply. SetUp
 * has to fill tables and settings before UserData::Init builds the player's data from the account.
 * That data is global and shared by the requests, the quests and the idle time.
 */
#include "economy_test.h"

#include "../net/fake_http.h"
#include "common/wire/facility_operations.h"
#include "common/wire/quest_operations.h"
#include "economy/facility_requests.h"
#include "economy/quest_manager.h"
#include "economy/quest_requests.h"
#include "player/offline_manager.h"

namespace {
// What the player did goes along with a request, and what the server confirms is applied.
class EconomyRequestsTest : public EconomyTest {
protected:
    void SetUp() override {
        EconomyTest::SetUp();
        Rows<DSFacilities>("Key,Type,InitRequiredItemID,InitRequiredValue\n3,Store,2,10\n");
        Rows<DSFacilities_Setting>("Key,ConditionLevel,Grade\nStore,1,1\n");
        Rows<DSWhale_Quest>("Key,Type\n1,harvesting\n");
        Rows<DSWhale_Questlist>("Key,QuestID,Value,RewardItemID,RewardItemCount\n1,1,10,2,50\n2,1,20,2,70\n");
        Settings("MaxQuestSlotSize,4\nDefaultQuestSlotSize,3\nCameraQuestDuration,120\nFoodQuestUpadateDuration,60\n"
                 "OfflineEntryTime,60\nOfflineAllowableTime,3600\n");
        m_account.uid = "ann";
        m_account.completedTutorial = true;
        const Log::Capture quiet;  // the tables of these tests are small
        UserData::Init(m_account);
    }
    static BigInt Gold() { return UserData::UserInventory->GetCount(2); }
    // Every reply gets the same server time before it is written as JSON, so tests give only the
    // fields they care about. The copy taken by value leaves the caller's object alone.
    template<class T> void Answer(T reply) {
        reply.serverTime = "2026-03-05T10:00:00+00:00";
        m_http.Answer(WriteJson(reply));
    }
    // Reads the body of the latest request back into its type. At least one request must have been
    // made, since back() of an empty list is undefined.
    template<class T> T Sent() const {
        T request;
        std::string mistake;
        EXPECT_TRUE(ReadJson(m_http.requests.back().body, request, &mistake)) << mistake;
        return request;
    }

    WebResponse::UserAccount m_account;
    FakeHttp m_http;
};

TEST_F(EconomyRequestsTest, AFacilityIsPaidBeforeTheServerHearsOfIt) {
    // A store costs 10 of item 2 and the player has none, so the task fails at once and nothing is
    // sent.
    const WebTask refused = WebRequestAPI::CreateFacilities(3);
    EXPECT_EQ(refused.Error(), "not enough facilities[3]");
    EXPECT_TRUE(m_http.requests.empty());

    UserData::UserInventory->Set(2, 25);
    const WebTask task = WebRequestAPI::CreateFacilities(3);
    const auto request = Sent<WebRequest::CreateFacilities>();
    EXPECT_EQ(request.facilitiesID, 3);
    // The body already lists the new store, and the gold has gone from 25 to 15, all before any
    // answer.
    ASSERT_EQ(request.facilities.size(), 1);
    EXPECT_EQ(request.facilities[0].facilitiesID, 3);
    EXPECT_EQ(Gold(), 15);
    Answer(WebResponse::Response());
    EXPECT_TRUE(task.IsCompleted());
}

TEST_F(EconomyRequestsTest, AQuestPaysBeforeItsPlaceIsFilled) {
    UserData::UserQuest->Load({{1, 10, false}});
    std::vector<std::string> order;
    // Each callback writes down the state at the moment it runs; it is called inside Answer, while
    // the captured list is still in scope.
    const auto note = [&](const char* when) {
        return [&order, when] {
            order.push_back(
                fmt::format("{}: {} gold, {} quests", when, Gold().ToString(), UserData::UserQuest->GetAll().size()));
        };
    };
    WebRequestAPI::CompleteQuest(1, note("before"), note("after"));
    Answer(WebResponse::RefreshQuest{.userQuest = {{1, 10, true}, {2, 0, false}}});
    // The first callback sees neither reward nor new quest; the second sees both the 50 gold of
    // row 1 and the second entry.
    EXPECT_THAT(order, testing::ElementsAre("before: 0 gold, 1 quests", "after: 50 gold, 2 quests"));
}

TEST_F(EconomyRequestsTest, WhatIsDoneBeforeTheReplyCounts) {
    UserData::UserQuest->Load({{1, 10, false}, {2, 5, false}});
    WebRequestAPI::CompleteQuest(1, {}, {});
    // This harvest falls between request and reply, raising entry 2 from 5 to 6. The reply still
    // says 5 and must not undo it.
    QuestManager::Instance().Event(QuestManager::QuestType::Harvesting);
    Answer(WebResponse::RefreshQuest{.userQuest = {{1, 10, true}, {2, 5, false}}});
    EXPECT_EQ(UserData::UserQuest->Get(2)->Count, 6);
}

TEST_F(EconomyRequestsTest, WhatStandsAlreadyCountsForANewWish) {
    Rows<DSWhale_Quest>("Key,Type\n5,createstore\n");
    Rows<DSWhale_Questlist>("Key,QuestID,Value,RewardItemID,RewardItemCount\n5,5,1,2,50\n");
    UserData::UserFacilities->Add(3, 1, 1, 0, Now());
    WebRequestAPI::RefreshQuest();
    // The server sends a count of 0, but the store was built before the quest came. No event will
    // follow, so the reply itself has to lead to a fresh look at what stands.
    Answer(WebResponse::RefreshQuest{.userQuest = {{5, 0, false}}});
    EXPECT_TRUE(UserData::UserQuest->Get(5)->IsComplete());
}

TEST_F(EconomyRequestsTest, GoldAndIdleTimeOutliveTheGame) {
    OfflineManager& idle = OfflineManager::Instance();
    idle.SetOfflineMode();
    // The first 60 seconds, OfflineEntryTime, don't count: 1060 - 60 = 1000, well below the 3600
    // allowed.
    Later(1060);
    idle.Refresh(Now());
    EXPECT_EQ(idle.AccumulatedTime, 1000);

    UserData::UserInventory->Set(2, 500);
    UserData::Save();
    Later(30);
    const Log::Capture quiet;
    // The account is the one from SetUp and knows nothing of the 500 gold, so both values must
    // come from the save. The 30 seconds in between are too short to add idle time.
    UserData::Init(m_account);
    EXPECT_EQ(Gold(), 500);
    EXPECT_EQ(idle.AccumulatedTime, 1000);
}
}  // namespace
