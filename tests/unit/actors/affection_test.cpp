/*
 * Follows affection from a touch to the server and back. Points gather in m_doing, leave in one
 * request once there are enough of them, and move into m_affection when the reply confirms them.
 * AffectionTest answers the requests by hand through FakeHttp, so it can look at the time between
 * request and reply. AffectionAtServerTest runs against a server that counts for itself and can be
 * told to lose a reply.
 */
#include "../player/player_test.h"

#include "../net/fake_http.h"
#include "../server/requests_test.h"
#include "actors/character_affection_manager.h"
#include "common/wire/resident_operations.h"
#include "player/character_container.h"
#include "ui/ui_manager.h"

namespace {
using Doings = CharacterAffectionManager;

class AffectionTest : public PlayerTest {
protected:
    AffectionTest() {
        Rows<DSCharacter>("Key,Type\n1,Sunny");
        Rows<DSCharacter_Prop>("Key,Type\n20,head");
        Rows<DSCharacter_Color>("Key\n30");
        Rows<DSCharacter_Animation>("Key\n40");
        // Exp is what one level needs on top of those before it, so the levels begin at 10, 30 and
        // 60 points.
        Rows<DSCharacter_Affection_Level>("Key,Exp\n1,10\n2,20\n3,30");
        // Equal bounds make a touch worth exactly 8, without chance, so the tests can calculate
        // with it.
        Rows<DSCharacter_Affection_Doing>("Key,Min,Max\ntouch_animation,8,8\ntake_photo,1,3");
        Settings("AffectionConnectedFriendsLimitValue,7\nAffectionConnectedFriendsRatio,0.5\n"
                 "AffectionEquippedPartsRatio,0.25\nAffectionDailyUpdateRatio,0.5\nAffectionUpdateThreshold,10");
    }
    void SetUp() override {
        PlayerTest::SetUp();
        UserData::UserCharacter->Load({{.uid = "pip", .characterID = 1}});
    }
    static CharacterData& Pip() { return *UserData::UserCharacter->Get("pip"); }
    static void Do(Doings::DoingType type) { Doings::Instance().Doing(type, Pip()); }
    int32_t SentLast() const {
        WebRequest::UpdateCharacterAffection request;
        ReadJson(m_http.requests.back().body, request);
        EXPECT_EQ(request.characterID, "pip");
        return request.doing;
    }
    void Confirm() {
        WebResponse::Response reply;
        reply.serverTime = Now().ToText();
        m_http.Answer(WriteJson(reply));
    }

    FakeHttp m_http;
};

TEST_F(AffectionTest, FollowsItsPoints) {
    Rows<DSCharacter_Affection_Message>("Key,Text_Kor\n10,a\n20,b\n30,c");
    const struct {
        int32_t affection, level;
        float progress;
        const char* says;
    } cases[]{{0, 0, 0, "a"},          {10, 1, 0, "a"}, {15, 1, 0.25f, "b"}, {30, 2, 0, "b"},
              {31, 2, 1 / 30.0f, "c"}, {60, 3, 1, "c"}, {99, 3, 1, "c"}};
    // At 15 points level 1 began at 10 and takes 20, so the progress is 5 / 20 = 0.25. At the last
    // level it stays at 1. The key of a message is the highest affection it is meant for: 10 still
    // says "a", 30 still says "b", and what lies beyond the last key keeps "c".
    for (const auto& each : cases) {
        Pip().m_affection = each.affection;
        EXPECT_EQ(Pip().GetAffectionLevel(), each.level) << each.affection;
        EXPECT_EQ(Pip().IsMaxAffectionLevel(), each.level == 3) << each.affection;
        EXPECT_FLOAT_EQ(Pip().NowAffectionPointNormalize(), each.progress) << each.affection;
        EXPECT_EQ(Pip().GetAffectionMessage(), each.says) << each.affection;
    }
}

TEST_F(AffectionTest, GrowsWithFriendsAndClothesAndLessWithEachTimeOfADay) {
    constexpr int32_t NothingMoreToday = std::numeric_limits<int32_t>::max();
    const struct {
        const char* what;
        int32_t daysWithFriend, timesToday;
        std::vector<int32_t> worn;
        int32_t affection, gain;
    } cases[]{{"alone", -1, 0, {}, 0, 8},
              {"a friend of today", 0, 0, {}, 0, 12},
              {"an old friend", 10, 0, {}, 0, 36},
              {"a hat and a colour; a move is none", -1, 0, {20, 30, 40}, 0, 12},
              {"the third time", -1, 2, {}, 0, 2},
              {"less than one", -1, 4, {}, 0, 0},
              {"an unknown day", 10, NothingMoreToday, {}, 0, 0},
              {"as fond as can be", -1, 0, {}, 60, 0}};
    // A friend adds half per day, at most seven days: 8 * (1 + 7 * 0.5) = 36, and one of today
    // counts as one day, which makes 12. Two worn parts add a quarter each: 8 * 1.5 = 12. Each
    // earlier time today halves the gain: 8 / 4 = 2 after two, and 8 / 16 = 0.5 after four, which
    // is cut to 0. At 60 points the last level is reached and nothing is added.
    for (const auto& each : cases) {
        Pip().m_doing = 0;
        Pip().m_doingSent = 1;  // nothing else leaves
        // -1 days stands for no friend and leaves the ID at 0; otherwise it becomes 1.
        Pip().m_friendID = each.daysWithFriend >= 0;
        Pip().m_connectedTime = Now().AddDays(-each.daysWithFriend);
        Pip().m_affectioLastUpdate = Now();
        Pip().m_affectionDailyUpdateCount = each.timesToday;
        Pip().m_inventory = each.worn;
        Pip().m_affection = each.affection;
        Do(Doings::Touch_Animation);
        EXPECT_EQ(Pip().m_doing, each.gain) << each.what;
    }
    EXPECT_TRUE(m_http.requests.empty());
}

TEST_F(AffectionTest, BeginsAnewAtMidnightInAGameThatStaysOpen) {
    Pip().m_doingSent = 1;  // nothing leaves
    Pip().m_affectioLastUpdate = Now();
    Pip().m_affectionDailyUpdateCount = 3;
    Do(Doings::Touch_Animation);
    // Three times before today halve 8 three times. On the next day the count no longer applies
    // and the full 8 are added.
    EXPECT_EQ(Pip().m_doing, 1);
    SetNow(Now().AddDays(1));
    Do(Doings::Touch_Animation);
    EXPECT_EQ(Pip().m_doing, 1 + 8);
}

TEST_F(AffectionTest, TellsTheServerOnceOfEachPoint) {
    Do(Doings::Touch_Animation);
    EXPECT_TRUE(m_http.requests.empty());
    // 8 points are below the threshold of 10; the second touch makes it 16 and sends them.
    Do(Doings::Touch_Animation);
    ASSERT_EQ(m_http.requests.size(), 1u);
    EXPECT_EQ(SentLast(), 16);
    EXPECT_TRUE(UIManager::Instance().IsScreenLock());
    Do(Doings::Touch_Animation);
    Do(Doings::Touch_Animation);
    EXPECT_EQ(m_http.requests.size(), 1u) << "one at a time";
    EXPECT_EQ(Pip().m_affection, 0);

    // The two touches during the request brought 8 each, as the count of the day grows only with
    // the reply. Of the 32 points in m_doing the 16 sent are taken off, and 16 stay.
    Confirm();
    EXPECT_FALSE(UIManager::Instance().IsScreenLock());
    EXPECT_EQ(Pip().m_affection, 16);
    EXPECT_EQ(Pip().m_doing, 16) << "what came later waits";
    EXPECT_EQ(Pip().m_affectionDailyUpdateCount, 1);
    // The day's count is 1 now, so this touch brings only 4. The points that waited leave with it:
    // 16 + 4 = 20.
    Do(Doings::Touch_Animation);
    EXPECT_EQ(SentLast(), 20);
}

TEST_F(AffectionTest, KeepsWhatIsPendingThroughARestartAndNothingThatWasCounted) {
    const auto restart = [](int32_t affectionAtServer) {
        UserData::UserCharacter->Save();
        UserData::UserCharacter->Load({{.uid = "pip", .characterID = 1, .affection = affectionAtServer}});
    };
    Do(Doings::Touch_Animation);
    restart(0);
    EXPECT_EQ(Pip().m_doing, 8);
    Do(Doings::Touch_Animation);
    // The touch before this one sent 16; this one only waits, so 24 points are pending and 16 of
    // them are on their way.
    Do(Doings::Touch_Animation);
    EXPECT_EQ(SentLast(), 16);
    restart(0);
    EXPECT_EQ(Pip().m_doing, 24) << "the request never got there";
    EXPECT_EQ(Pip().m_affectionDailyUpdateCount, 0);
    // The affection at the server has grown by just the 16 that were sent, so they were counted:
    // 24 - 16 = 8 remain. For this the amount sent has to outlast the earlier restart as well.
    restart(16);
    EXPECT_EQ(Pip().m_doing, 8) << "only the reply got lost";
    EXPECT_EQ(Pip().m_affectionDailyUpdateCount, 1);
    // The same affection once more must not take another 16 off.
    restart(16);
    EXPECT_EQ(Pip().m_doing, 8);
}

class AffectionAtServerTest : public RequestsTest {
protected:
    static CharacterData& Resident() { return *UserData::UserCharacter->GetAll().begin(); }
    int32_t Counted() const { return AtServer().userCharacter.front().affection; }
    // Taps them until that leaves for the server. Answers how many points that were.
    static int32_t Send() {
        while (Resident().m_doingSent == 0) Doings::Instance().Doing(Doings::Touch_Animation, Resident());
        // The loop ends only when something was sent, so touches must still bring points when this
        // is called.
        return Resident().m_doingSent;
    }
};

TEST_F(AffectionAtServerTest, CountsOnceWhenTheReplyGetsLost) {
    const int32_t before = Counted();
    m_home.server.Order("drop");
    const int32_t first = Send();
    // Long enough for the game to ask again. The server has counted the points by then and must
    // not add them a second time.
    Frames(60);
    EXPECT_EQ(Counted(), before + first);
    EXPECT_EQ(Resident().m_affection, before + first);
    EXPECT_EQ(Resident().m_doing, 0);

    // The game ends before it can ask again.
    m_home.server.Order("drop");
    const int32_t second = Send();
    // Enough for the server to count, but too short for a new request, so the game still shows the
    // old affection.
    Frames(2);
    EXPECT_EQ(Counted(), before + first + second);
    EXPECT_EQ(Resident().m_affection, before + first);
    // What was sent has to be in the saved preferences, or signing in could not tell that the
    // server's higher affection already contains it.
    UserPrefs::Save();
    SignIn();
    EXPECT_EQ(Resident().m_affection, before + first + second);
    EXPECT_EQ(Resident().m_doing, 0);
}
}  // namespace
