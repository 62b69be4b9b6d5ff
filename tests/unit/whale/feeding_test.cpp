/*
 * Sends the whale's requests, feeding and naming, to a fake server. A test calls WebRequestAPI and
 * then Confirm, which answers what was sent; the goods, statuses and bonuses are compared after
 * that. What a dish or a name brings is decided by the small tables that the constructor fills.
 */
#include "../economy/economy_test.h"
#include "../net/fake_http.h"

#include "common/wire/web_response.h"
#include "player/whale_emotion.h"
#include "whale/whale_requests.h"

namespace {
constexpr int32_t Soup = 51, Tea = 52, Skill = 1, Cheer = 7;

// A whale that likes soup, which teaches it something, and tea, which cheers it up.
class FeedingTest : public EconomyTest {
protected:
    FeedingTest() {
        Rows<DSItem>("Key,Origin,Type\n51,0,food\n52,0,food\n");
        Rows<DSBuff>("Key,Duration\n7,60\n");
        Rows<DSWhale_Status>("Key\n1\n");
        // A 0 means that the dish has no such effect: 51 raises status 1 and gives no bonus, 52
        // gives bonus 7 and teaches nothing.
        Rows<DSWhale_Food>("Key,statusID,BuffID,BuffIncreaseCount\n51,1,0,0\n52,0,7,2\n");
        Rows<DSPackage_Setting>("Key,ItemID,Count\n9,3,30\n");
        // One dish may bring anything from 25 to 40 points, so the test checks bounds and no exact
        // number.
        Settings("FeedingIncreaseEmotionPointMin,25\nFeedingIncreaseEmotionPointMax,40\nMaxEmotionPoint,1000\n"
                 "CreateFirstNickNameRewardPackageID,9\n");
    }
    void Confirm() {
        const Log::Capture quiet;
        // The reply carries only the time, so the changes seen after it are worked out by the
        // client.
        m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()}));
    }

    FakeHttp m_http;
    int m_done = 0;
};

TEST_F(FeedingTest, ADishTeachesOrCheersAndMakesGlad) {
    UserData::UserWhaleStatus->Load({{Skill, 3}});
    for (const int32_t food : {Soup, Tea}) Inventory().Set(food, 2);
    WebRequestAPI::Feeding(Soup, [this] { ++m_done; });
    EXPECT_EQ(Inventory().GetCount(Soup), 2) << "before the server has agreed";
    Confirm();
    EXPECT_EQ(Inventory().GetCount(Soup), 1);
    EXPECT_EQ(UserData::UserWhaleStatus->Get(Skill)->Level, 4);
    EXPECT_EQ(UserData::UserBuff->Count(), 0u);
    EXPECT_GE(UserData::UserWhaleEmotion->m_emotionPoint, 25);
    EXPECT_LE(UserData::UserWhaleEmotion->m_emotionPoint, 40);

    WebRequestAPI::Feeding(Tea, [this] { ++m_done; });
    Confirm();
    EXPECT_EQ(UserData::UserWhaleStatus->Get(Skill)->Level, 4);
    EXPECT_TRUE(UserData::UserBuff->Get(Cheer));
    EXPECT_EQ(m_done, 2);
}

TEST_F(FeedingTest, ABonusThatIsOverBeginsAnew) {
    Inventory().Set(Tea, 2);
    for (int cup = 0; cup < 2; ++cup) {
        WebRequestAPI::Feeding(Tea, {});
        Confirm();
        ASSERT_TRUE(UserData::UserBuff->Get(Cheer)) << "cup " << cup;
        // The old record may still be there at the second cup, so finding one proves nothing; its
        // end has to lie ahead.
        EXPECT_GT(UserData::UserBuff->Get(Cheer)->m_endTime, Now());
        Later(100);  // nobody has taken it away yet
    }
}

TEST_F(FeedingTest, OnlyTheFirstNameIsRewarded) {
    for (const char* name : {"Moby", "Pearl"}) {
        WebRequestAPI::UpdateNickName(name, [this] { ++m_done; });
        Confirm();
        EXPECT_EQ(UserData::NickName, name);
        // Package 9 holds 30 pieces; a second reward would make it 60.
        EXPECT_EQ(Inventory().GetCount(Stone), 30);
    }
    EXPECT_EQ(m_done, 2);
}
}  // namespace
