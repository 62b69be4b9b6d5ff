/*
 * Sends account requests and checks what their replies do to the player's data, the message queue
 * and the device. In the first group a test makes a request and then hands it a typed reply
 * through a fake HTTP layer, so the request must come before its Answer. The second group talks to
 * a server run by the test, and there a few frames must pass before the answers and their effects
 * can be checked.
 */
#include "../net/fake_http.h"
#include "../server/device_test.h"
#include "common/wire/account_operations.h"
#include "common/wire/health_operations.h"
#include "engine/reminders.h"
#include "net/health_requests.h"
#include "net/web_request_manager.h"
#include "player/account_requests.h"
#include "player/local_notification_manager.h"
#include "player/new_request.h"
#include "player_test.h"
#include "server/player.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

namespace {
class AccountRequestsTest : public PlayerTest {
protected:
    void SetUp() override {
        // The base sets up first, so that the mark in UserID is the last value written before a
        // test begins.
        PlayerTest::SetUp();
        UserData::UserID = "before";
    }
    // Takes the reply by value, because it stamps the server's time on it before turning it into
    // JSON. Each reply of this group thus carries the same moment, 10:00 UTC on 5 March 2026.
    template<class T> void Answer(T reply) {
        reply.serverTime = "2026-03-05T10:00:00+00:00";
        m_http.Answer(WriteJson(reply));
    }

    FakeHttp m_http;
    Log::Capture m_log;
};

TEST_F(AccountRequestsTest, ABlockedPlayerGetsNoFurther) {
    bool isIn = false;
    // BLOCK has to come first: isIn and UserID aren't reset between the rounds, so the refused
    // sign-in must leave them as they were before the second one changes both.
    for (const std::string status : {"BLOCK", ""}) {
        WebRequestAPI::AuthenticationKit("app", "key", "token", "device", 7, [&](bool) { isIn = true; });
        WebResponse::Authentication reply;
        reply.userID = "ann";
        reply.status = status;
        // Keys that differ by round show that both are taken from the reply even when the player
        // is blocked.
        reply.secretKey = "key " + status;
        reply.overlapToken = "session " + status;
        Answer(reply);
        EXPECT_EQ(WebRequestManager::Instance().SecretKey, "key " + status);
        EXPECT_EQ(WebRequestManager::Instance().OverlapToken, "session " + status);
        EXPECT_EQ(isIn, status.empty());
        EXPECT_EQ(UserData::UserID, status.empty() ? "ann" : "before");
    }
}

TEST_F(AccountRequestsTest, MessagesWaitForTheirPlayerOnly) {
    auto& queue = GameNotificationManager::Instance();
    UserData::UserID = "ann";
    queue.AddLast(std::make_shared<BasicNotificationArgument>("for Ann"));
    // Ann signs in again and her message stays; Bob signs in on the same device and it is dropped.
    for (const char* player : {"ann", "bob"}) {
        WebRequestAPI::AuthenticationKit("app", "key", "token", "device", 7, [](bool) {});
        WebResponse::Authentication reply;
        reply.userID = player;
        Answer(reply);
        EXPECT_EQ(queue.Any(), reply.userID == "ann");
    }

    // A new account is a change of player too, so what was queued for the old one must go.
    queue.AddLast(std::make_shared<BasicNotificationArgument>("about the whale that was given up"));
    WebRequestAPI::CreateUserAccount();
    WebResponse::CreateUserAccount reply;
    reply.user.uid = "bob's next";
    Answer(reply);
    EXPECT_FALSE(queue.Any());
}

TEST_F(AccountRequestsTest, ADeletedAccountIsNotLoaded) {
    // 77 is a mark: it survives only if the reply's user is not copied into UserData.
    UserData::Level = 77;
    WebRequestAPI::GetUserAccount();
    WebResponse::GetUserAccount reply;
    reply.user.uid = "ann";
    reply.user.deletedAccount = true;
    Answer(reply);
    EXPECT_TRUE(UIManager::Instance().IsShowUI("UIMessagePopup"));
    EXPECT_EQ(UserData::Level, 77);
}

TEST_F(AccountRequestsTest, EachNoticeIsShownOnce) {
    int called = 0;
    // Runs one health check with these notices and returns the system messages found afterwards.
    // The callback given to HealthCheck counts how often the game was allowed to go on.
    const auto ping = [&](std::vector<WebResponse::PublicNotice> notices) {
        WebRequestAPI::HealthCheck([&] { ++called; });
        WebResponse::HealthCheck reply;
        reply.publicNotices = std::move(notices);
        Answer(reply);
        return GameNotificationManager::Instance().FindAll(NotificationType::System);
    };
    const std::vector<WebResponse::PublicNotice> notices{
        {1, R"({"kor":"하나","eng":"one"})"}, {2, R"({"eng":"two"})"}, {3, ""}};
    const auto shown = ping(notices);
    ASSERT_EQ(shown.size(), 2);
    EXPECT_EQ(called, 0) << "the player's tap goes on";
    const auto& first = dynamic_cast<const SystemNotificationArgument&>(*shown[0]);
    // The notice carries a text for each language, and here the Korean one is picked.
    EXPECT_EQ(first.m_messageText, "하나");
    // Calling m_positive plays the player's tap, which is what finally runs the callback.
    first.m_positive();
    EXPECT_EQ(called, 1);

    // The same notices a second time have nothing left to show, so the callback runs without a tap
    // and the count goes from 1 to 2.
    EXPECT_TRUE(ping(notices).empty());
    EXPECT_EQ(called, 2);
}

class AccountWithServerTest : public DeviceTest {
protected:
    // Returns the stored state as raw text, so that a test can also prove that something occurs
    // nowhere in it. The query has no condition, which suits a test with a single player.
    std::string Kept() const { return home.ReadPlayers("select state from players"); }
    Player AtServer() const {
        Player player;
        ReadJson(Kept(), player);
        return player;
    }
};

TEST_F(AccountWithServerTest, WhereElseAPlayerIsKnownIsNotedUntilTheyLeave) {
    int answers = 0;
    const auto count = [&] { ++answers; };
    WebRequestAPI::LinkWithProvider("Google", "ann@google", "token of that sign-in", count);
    WebRequestAPI::RefreshFCM("ann's phone", count);
    Frames(2);
    EXPECT_EQ(answers, 2);
    // The provider was sent as "Google" and is kept in lower case.
    EXPECT_EQ(AtServer().provider.type, "google");
    EXPECT_EQ(AtServer().provider.id, "ann@google");
    EXPECT_EQ(AtServer().messageToken, "ann's phone");
    // The sign-in token serves the request only and must not end up in the stored state.
    EXPECT_THAT(Kept(), testing::Not(testing::HasSubstr("token of that sign-in")));

    Server().Request(NewRequest<WebRequest::DeleteUserAccount>(), [] {});
    Frames(2);
    // One pattern covers both traces left above, "ann@google" and "ann's phone".
    EXPECT_THAT(Kept(), testing::Not(testing::ContainsRegex("ann(@|'s)")));
}

TEST_F(AccountWithServerTest, NothingStaysOnTheDeviceOfAnIslandThatWasGivenUp) {
    const std::string folder = "player/" + UserData::Tag;
    ASSERT_TRUE(UserPrefs::Save());
    // A second file beside the save shows that the whole folder goes, not just the current save.
    ASSERT_TRUE(Files::WritePrivate(folder + "/player.dat.aside-1", "which was damaged once"));
    WebRequestAPI::DeleteUserAccount();
    Frames(10);
    EXPECT_FALSE(Files::HasPrivate(folder));
    // Losing the focus plays the game going to the background; even then no reminder may be
    // planned for the lost island.
    LocalNotificationManager::Instance().OnFocus(false);
    EXPECT_THAT(Reminders::Planned(), testing::IsEmpty());
}
}  // namespace
