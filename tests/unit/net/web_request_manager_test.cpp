/*
 * Drives the request manager over a fake connection and checks what it sends, what it repeats and
 * what an answer does to the game. A test posts a request, lets FakeHttp answer or lose it, and
 * then lets frames pass, because the next attempt waits on game time. The answers meet the open
 * requests oldest first. The outcome is read from three places: the recorded requests, the count
 * of applied successes in the fixture, and the text of the message popup. The manager and the UI
 * are singletons, so the tests work on shared instances and not on objects of their own.
 */
#include "net/web_request_manager.h"

#include "../engine/world_test.h"
#include "common/wire/account_operations.h"
#include "common/wire/facility_operations.h"
#include "common/wire/health_operations.h"
#include "common/wire/mail_operations.h"
#include "common/wire/quest_operations.h"
#include "common/wire/signing.h"
#include "common/wire/tutorial_operations.h"
#include "data/user_prefs.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/log.h"
#include "fake_http.h"
#include "net/server_sync_time.h"
#include "net/service_settings.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

namespace {
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr const char* File = "player/ann/player.dat";
// The smallest success used here: result 0 and a server time that can be read. The refusals
// further down vary just these fields.
constexpr const char* Done = R"({"result":0,"errorMessage":"","serverTime":"2026-03-05T10:00:00+00:00"})";

// Two keys made here differ in their Next alone, so comparing the strings tells which key is held
// or has signed a request.
std::string Key(const std::string& next) {
    return Encoding::ToBase64(WriteJson(Signing::SecretKeyInfo{.Id = "1", .Next = next, .Datetime = "now"})) + ".code";
}

// What doesn't fit a request's record isn't compiled.
template<class T>
concept AppliesToQuests = requires(WebRequestManager& server, const WebRequest::CompleteQuest& request) {
    // The record type stands in the lambda's parameter, so Request has to reject a wrong one in
    // its own constraints. An error inside its body would stop the compilation instead of making
    // the concept false.
    server.Request(request, [](const T&) {});
};
template<class T>
concept PutsQuests = requires(WebRequestManager& server, const WebRequest::CompleteQuest& request) {
    server.RequestPut<T>(request, [](const T&) {});
};
// The positive half matters as much as the negative one: a call that could not compile for some
// other reason would make the concept false for both records.
static_assert(AppliesToQuests<WebResponse::RefreshQuest> && !AppliesToQuests<WebResponse::MailBox>);
static_assert(!PutsQuests<WebResponse::RefreshQuest>, "they are posted");

class WebRequestManagerTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        // The recorded URLs start with this, followed by the path of the request.
        Server().ServerDNS = "https://game.example";
    }

    static WebRequestManager& Server() { return WebRequestManager::Instance(); }
    // Address fills in what the path needs of the player. GetUserAccount ends in "/ann", whereas
    // the path of DeleteUserAccount carries no name.
    template<class R> static R To(const char* player = "ann") {
        R request;
        WebRequest::Address(request, player);
        return request;
    }
    // The callback counts instead of reading a record, so the same helper serves requests with
    // different replies. The task returned tells whether the request completed or faulted.
    template<class R> WebTask Post() {
        return Server().Request(To<R>(), [this] { ++m_applied; });
    }
    // What the message on the screen says; empty when there is none.
    static std::string Message() {
        // This has to come first, since the popup and its argument are dereferenced below without
        // a check.
        if (!UIManager::Instance().IsShowUI("UISystemMessagePopup")) return {};
        return UIManager::Instance()
            .GetUI("UISystemMessagePopup")
            ->GetArgument<UIMessagePopup::UIArgument>()
            ->m_messageText;
    }

    // Its list of requests holds repeated attempts too, in the order they were sent.
    FakeHttp m_http;
    Log::Capture m_log;
    int m_applied = 0;
};

// A key is used up by the request it signs. The first takes "a", the second finds none and goes
// out unsigned, and the answer then brings "b". The guide request leaves "b" untouched, so the
// fourth can sign with it.
TEST_F(WebRequestManagerTest, EachKeySignsOneRequest) {
    Server().SecretKey = Key("a");
    Server().OverlapToken = "session";
    Post<WebRequest::DeleteUserAccount>();
    Post<WebRequest::DeleteUserAccount>();
    m_http.Answer(Done, Key("b"));
    Post<WebRequest::CompleteGuide>();  // of a kind that needs no signature
    EXPECT_EQ(Server().SecretKey, Key("b"));
    Server().Request(To<WebRequest::GetUserAccount>(), [] {});

    const auto signature = [&](size_t i) { return FakeHttp::HeaderOf(m_http.requests.at(i), "secretInfo"); };
    const HttpRequest& first = m_http.requests[0];
    EXPECT_EQ(first.url, "https://game.example/api/v1/DeleteUserAccount");
    EXPECT_EQ(signature(0), Signing::Sign(Key("a"), "/api/v1/DeleteUserAccount", first.body));
    EXPECT_EQ(signature(1), "");
    EXPECT_EQ(signature(2), "");
    // A request without a body is signed over an empty one, and the player's name in the path is
    // part of what is signed.
    EXPECT_EQ(signature(3), Signing::Sign(Key("b"), "/api/v1/GetUserAccount/ann", ""));
    // A set drops duplicates, so equal sizes mean that no two requests share a mark.
    std::set<std::string> marks;
    for (const HttpRequest& request : m_http.requests) {
        EXPECT_EQ(FakeHttp::HeaderOf(request, "OverlapToken"), "session");
        marks.insert(FakeHttp::HeaderOf(request, "RequestMark"));
    }
    EXPECT_EQ(marks.size(), m_http.requests.size()) << "the server knows by it which requests are the same";
}

TEST_F(WebRequestManagerTest, WhoeverWasGivenASecretProvesEachRequest) {
    const auto sent = [&](const char* header) { return FakeHttp::HeaderOf(m_http.requests.back(), header); };
    // Reads the mark of the latest request, so it has to be called before the next one is posted.
    const auto mark = [&] {
        RequestMark mark;
        EXPECT_TRUE(ReadJson(sent("RequestMark"), mark));
        return mark;
    };
    Post<WebRequest::AuthenticationKit>();
    EXPECT_EQ(sent("RequestProof"), "") << "other servers hand out none";
    // The numbers go on from firstMark: 50 here makes the next request 51 and the one after it 52.
    m_http.Answer({.status = 200, .body = Done, .headers = {{"SignInInfo", R"({"secret":"s","firstMark":50})"}}});

    Post<WebRequest::DeleteUserAccount>();
    EXPECT_EQ(mark().number, 51);
    // The proof covers the mark exactly as it was sent, besides the method, the path and the body.
    // A mark written anew from its fields might not give the same text.
    EXPECT_EQ(sent("RequestProof"), Signing::Prove("s", sent("RequestMark"), "POST", "/api/v1/DeleteUserAccount",
                                                   m_http.requests.back().body));
    Post<WebRequest::HealthCheck>();
    // 51 is still open when 52 goes out, so 52 names it as awaited.
    EXPECT_EQ(mark().awaited, std::vector<int64_t>{51});
    m_http.Answer(Done);
    // The first answer settled 51. This one is for 52 and says nothing about its outcome, so the
    // next request still lists 52.
    m_http.Answer(R"(<html>)", {}, 502);
    Post<WebRequest::HealthCheck>();
    EXPECT_EQ(mark().awaited, std::vector<int64_t>{52}) << "nobody knows what it has done";
    Server().AbandonRequests();
    Post<WebRequest::AuthenticationKit>();
    EXPECT_EQ(sent("RequestProof"), "");
}

TEST_F(WebRequestManagerTest, TheDeviceSavesAtOnceWhatTheServerKnows) {
    UserPrefs::Init("ann");
    int32_t state = 1;
    UserPrefs::Collect = [&] { UserPrefs::SetInt("state", state); };
    // Undoes the layers from the outside in: unzip first, then Base64. Each result is
    // dereferenced, so the file has to exist by the first call.
    const auto saved = [] { return *Encoding::FromBase64(*Encoding::Unzip(*Files::ReadPrivate(File))); };
    Frames(1);
    // A frame alone doesn't bring the state into the file, so its presence below comes from
    // sending the request.
    EXPECT_THAT(saved(), Not(HasSubstr("state")));
    // The reply changes the state from 1 to 2, so the second save has to follow the callback. A
    // save made before it would leave the file as it was.
    Server().Request(To<WebRequest::DeleteUserAccount>(), [&] { state = 2; });
    Frames(1);
    const std::string asked = saved();
    EXPECT_THAT(asked, HasSubstr("state"));
    m_http.Answer(Done);
    Frames(1);
    EXPECT_NE(saved(), asked);
    UserPrefs::DeletePrefs();
}

// Six attempts are made in all: the loop loses five and the sixth is lost after it. Until then the
// player sees no message and the manager still counts as proceeding.
TEST_F(WebRequestManagerTest, WhatGotLostIsSentAgainAsItWas) {
    Server().SecretKey = Key("a");
    std::vector<int> ends;  // of the server: after which attempts
    int attempt = 1;
    // Takes the counter by reference, so it notes the attempt that was lost at the moment of the
    // call.
    ServiceSettings::EndServer = [&] { ends.push_back(attempt); };
    const WebTask task = Post<WebRequest::DeleteUserAccount>();
    for (; attempt < 6; ++attempt) {
        m_http.Lose();
        // A second is 30 frames: 29 are too few for the next attempt, and two more carry it past
        // the limit.
        Frames(29);
        EXPECT_EQ(m_http.requests.size(), attempt) << "a second passes before the next attempt";
        Frames(2);
        ASSERT_EQ(m_http.requests.size(), attempt + 1);
        EXPECT_EQ(m_http.requests.back().body, m_http.requests[0].body);
        // The mark is among the headers, so a server that did receive the lost attempt can
        // recognise the repetition.
        EXPECT_EQ(m_http.requests.back().headers, m_http.requests[0].headers);
        EXPECT_TRUE(Server().Proceeding());
        EXPECT_EQ(Message(), "");
    }
    m_http.Lose();
    // The function set above refers to locals of this test, so it is replaced before they go.
    ServiceSettings::EndServer = [] {};
    EXPECT_THAT(ends, ElementsAre(2, 6)) << "one that hangs would never answer";
    EXPECT_NE(Message(), "");
    EXPECT_FALSE(Server().Proceeding());
    EXPECT_TRUE(task.IsFaulted());
    // Two seconds would be enough for a seventh attempt to show up.
    Frames(60);
    EXPECT_EQ(m_http.requests.size(), 6);
    EXPECT_EQ(m_applied, 0);
}

TEST_F(WebRequestManagerTest, ALateSuccessIsAppliedOnce) {
    const WebTask task = Post<WebRequest::DeleteUserAccount>();
    m_http.Lose();
    // One frame more than a second, so the second attempt is out and is the one that gets
    // answered.
    Frames(31);
    m_http.Answer(Done);
    EXPECT_TRUE(task.IsCompleted());
    EXPECT_EQ(m_applied, 1);
    EXPECT_EQ(Message(), "");
}

TEST_F(WebRequestManagerTest, ARefusalIsShownAndNothingApplied) {
    // The rows without a message need some text, whatever it is. The last one shows that result 0
    // isn't enough: a server time that can't be read makes the reply a failure too.
    const struct {
        const char* body;
        int32_t status;
        const char* message;  // null: the one about the connection
    } cases[]{
        {R"({"result":3,"errorMessage":"No such bed.","serverTime":"2026-03-05T10:00:00+00:00"})", 200, "No such bed."},
        {R"({"result":3,"serverTime":"2026-03-05T10:00:00+00:00"})", 200, nullptr},
        {R"({"errorMessage":"The server is tired."})", 500, "The server is tired."},
        {"<html>", 502, nullptr},
        {"<html>", 200, nullptr},
        {R"({"result":0,"serverTime":"soon"})", 200, nullptr},
    };
    for (const auto& each : cases) {
        // Stands for a screen that locked itself while waiting. The failure has to lift the lock,
        // or the popup couldn't be closed.
        UIManager::Instance().SetScreenLock();
        Post<WebRequest::DeleteUserAccount>();
        m_http.Answer(each.body, {}, each.status);
        EXPECT_FALSE(UIManager::Instance().IsScreenLock()) << "the button must be reachable";
        if (each.message)
            EXPECT_EQ(Message(), each.message);
        else
            EXPECT_NE(Message(), "") << each.body;
        EXPECT_FALSE(Server().Proceeding());
        UIManager::Instance().Hide("UISystemMessagePopup");
        Frames(30);
    }
    EXPECT_EQ(m_applied, 0);
    EXPECT_EQ(m_http.requests.size(), std::size(cases)) << "only what got lost is sent again";
}

// The message that there is no connection is there before a reward is refused that the player still waits for.
TEST_F(WebRequestManagerTest, AMessageThatIsThereCanStillBeAnswered) {
    // The popup comes before the lock, so opening it can't be what lifts the lock. The failed
    // request has to do that although a message is already up.
    UISystemMessagePopup::Tell({.m_messageText = "no connection"});
    Post<WebRequest::SyncUserData>();
    UIManager::Instance().SetScreenLock();
    m_http.Answer("", {}, 500);
    EXPECT_FALSE(UIManager::Instance().IsScreenLock());
}

TEST_F(WebRequestManagerTest, EveryReplySetsTheClock) {
    Post<WebRequest::DeleteUserAccount>();
    // 19:00 at +09:00 is 10:00 in UTC. The reply is a refusal, so the clock is set even where
    // nothing is applied.
    m_http.Answer(R"({"result":3,"errorMessage":"No.","serverTime":"2026-03-05T19:00:00+09:00"})");
    EXPECT_EQ(ServerSyncTime::Instance().GetSyncTime(), DateTime::FromDate(2026, 3, 5, 10));
}

TEST_F(WebRequestManagerTest, AReplyThatCameWhileTheGameSleptDoesNotTurnTheClockBack) {
    const DateTime sent = DateTime::FromDate(2026, 3, 5, 10);
    ServerSyncTime::Instance().Set(sent);
    Post<WebRequest::HealthCheck>();
    World::Pause(true);
    // The game slept for 610 seconds, while the reply still says 10:00:00. The clock has to stand
    // at 10:10:10 and not fall back to the time in the reply.
    World::Pause(false, 610);
    m_http.Answer(Done);
    EXPECT_EQ(ServerSyncTime::Instance().GetSyncTime(), sent.AddSeconds(610));
}

TEST_F(WebRequestManagerTest, AFaultWhileApplyingEndsInTheRestartMessage) {
    UIManager::Instance().SetScreenLock();
    // The exception must not escape from the answer: it ends up in the log, and the player gets a
    // message and an unlocked screen.
    Server().Request(To<WebRequest::DeleteUserAccount>(), [] { throw std::runtime_error("no such bed"); });
    m_http.Answer(Done);
    EXPECT_THAT(m_log.Errors(), testing::Contains(testing::HasSubstr("no such bed")));
    EXPECT_NE(Message(), "");
    EXPECT_FALSE(UIManager::Instance().IsScreenLock());
}

TEST_F(WebRequestManagerTest, NobodyWaitsForWhatWasAbandoned) {
    Post<WebRequest::DeleteUserAccount>();
    Server().AbandonRequests();
    EXPECT_FALSE(Server().Proceeding());
    // The answer still arrives for a request that was given up, and its callback must not run.
    m_http.Answer(Done);
    EXPECT_EQ(m_applied, 0);
}

// Takes the token and the key through sending, a loss, a repetition and an answer that holds both,
// then searches the captured lines of three levels.
TEST_F(WebRequestManagerTest, SecretsAreNeverLogged) {
    Server().SecretKey = Key("secret");
    auto request = To<WebRequest::AuthenticationKit>("");
    request.Authorization = "guest-token";
    Server().Request(request, [] {});
    m_http.Lose();
    Frames(31);
    m_http.Answer({.status = 200,
                   .body = "token=guest-token",
                   .headers = {{"secretInfo", Key("secret")}, {"SignInInfo", R"({"secret":"guest-token"})"}}});
    Post<WebRequest::HealthCheck>();
    m_http.Lose();
    for (const auto& lines : {m_log.Infos(), m_log.Warnings(), m_log.Errors()})
        for (const std::string& line : lines) {
            EXPECT_THAT(line, testing::Not(testing::HasSubstr("guest-token")));
            // Twenty characters are enough for a match, so a key that was cut short in the log
            // would be found as well.
            EXPECT_THAT(line, testing::Not(testing::HasSubstr(Key("secret").substr(0, 20))));
        }
}
}  // namespace
