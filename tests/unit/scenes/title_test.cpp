/*
 * Follows the player from the title to the island: signing in, getting an account, and the
 * questions asked when the folder, the server or the save file stands in the way. A fake HTTP side
 * records the requests and gives the answers a test hands it, so the tests check both what was
 * asked and that nothing was asked too early. The first fixture calls the title's methods
 * directly, the second goes through the screens as a player would.
 */
#include <fstream>

#include "../net/fake_http.h"
#include "../player/player_test.h"
#include "../ui/screen_test.h"
#include "common/game_util.h"
#include "common/wire/account_operations.h"
#include "common/wire/service_maintenance_config.h"
#include "core/scene_controller.h"
#include "engine/files.h"
#include "net/local_server.h"
#include "player/account_requests.h"
#include "player/offline_manager.h"
#include "scenes/ui_title.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

namespace {
class TitleTest : public PlayerTest {
protected:
    // A failed assertion here keeps the test body from running, so the tests may use m_title
    // unchecked.
    void SetUp() override {
        PlayerTest::SetUp();
        m_title = UIManager::Instance().ShowUI<UITitle>("UITitle");
        ASSERT_TRUE(m_title);
    }
    // What the game server was asked for.
    std::vector<std::string> Asked() const {
        // Keeps the order of the requests and leaves out those to other addresses. The 7 is the
        // length of "api/v1/", so an address ending in "api/v1/GetUserAccount/ann" gives
        // "GetUserAccount/ann".
        std::vector<std::string> asked;
        for (const HttpRequest& request : m_http.requests)
            if (const size_t api = request.url.find("api/v1/"); api != std::string::npos)
                asked.push_back(request.url.substr(api + 7));
        return asked;
    }

    Log::Capture m_log;
    FakeHttp m_http;
    UITitle* m_title = nullptr;
};

// The request needs both the finished login and a tap, and a second tap must not send it again.
TEST_F(TitleTest, TheAccountIsAskedForOnce) {
    UserData::UserID = "ann";
    m_title->OnLoginComplete(false);
    EXPECT_THAT(Asked(), testing::IsEmpty()) << "the player has yet to tap";
    m_title->OnSkip();
    m_title->OnSkip();
    EXPECT_THAT(Asked(), testing::ElementsAre("GetUserAccount/ann"));
}

TEST_F(TitleTest, APlayerCanSignInPastTheKit) {
    using Code = UserAuthorization::AuthorizationCode;
    using Platform = UserAuthorization::AuthorizationPlatform;
    // None of these codes is a success, so none may reach the server, even though an id and a
    // token come with them.
    for (const Code code : {Code::None, Code::Duplicated, Code::Canceled, Code::Faulted})
        m_title->OnSignIn(Platform::APPLE, code, "ann@apple", "token");
    EXPECT_THAT(Asked(), testing::IsEmpty());
    m_title->OnSignIn(Platform::APPLE, Code::Successfully, "ann@apple", "token");
    EXPECT_THAT(Asked(), testing::ElementsAre("Authentication"));
    EXPECT_THAT(m_http.requests.back().body, testing::HasSubstr(R"("platformType":"apple","token":"token")"));
    EXPECT_EQ(UserAuthorization::CurrentPlatform(), Platform::APPLE);
    EXPECT_EQ(UserAuthorization::UserID, "ann@apple");
}

TEST_F(TitleTest, MessagesWaitForTheIsland) {
    auto& queue = GameNotificationManager::Instance();
    queue.AddLast(std::make_shared<BasicNotificationArgument>("The otter has brought a shell."));
    // The pause outlasts the few frames of this test by far, so the message can show at the end
    // only if the title has lifted it.
    queue.Pause(NotificationType::Basic, 1e9f);        // by a guide that was broken off
    OfflineManager::Instance().OfflineEntryTime = 60;  // nobody has gone away
    // While this is set the message has to wait, here for 30 frames. Once it is cleared, a single
    // frame must be enough.
    SceneController::AppFirst = true;
    m_title->OnShow();
    Frames(30);
    EXPECT_FALSE(queue.IsShow());
    SceneController::AppFirst = false;
    Frames();
    EXPECT_TRUE(queue.IsShow());
}

TEST_F(TitleTest, ANewPlayerGetsAnAccount) {
    // The flag decides which request follows the tap: true creates an account, false, as in the
    // first test, fetches one.
    m_title->OnLoginComplete(true);
    m_title->OnSkip();
    EXPECT_THAT(Asked(), testing::ElementsAre("CreateUserAccount"));
}

// Who can't get back to their island is asked, and nothing is touched before they have answered.
class WayInTest : public ScreenTest {
protected:
    // Takes the reply by value, because it fills in the server time and callers pass constants.
    // The second afterwards lets the game act on the answer.
    template<class T> void Answer(T reply) {
        reply.serverTime = "2026-03-05T10:00:00+00:00";
        m_http.Answer(WriteJson(reply));
        Pass(1);
    }
    // Whoever presses one of them by habit has not decided anything.
    const std::function<void()> KeysThatLoseNothing[2]{[] { PressEnter(); }, [this] { Play({"back", "wait 0.6"}); }};
    Log::Capture m_log;
};

TEST_F(WayInTest, AFolderThatCantBeWrittenIsNamedBeforeTheServerIsAsked) {
    const std::filesystem::path home = Files::Home();
    std::ofstream(home / "locked") << "a file in the way";
    // The new home lies below a plain file, so its folder can't be created.
    Files::SetHome(home / "locked" / "brinefold");
    UIManager::Instance().ShowUI<UITitle>("UITitle");
    // Trying again with nothing changed has to bring the same message back and still send no
    // request.
    for (int tries = 0; tries < 2; ++tries) {
        Pass(1);
        EXPECT_THAT(m_http.requests, testing::IsEmpty());
        Play({"expect UISystemMessagePopup/MessageText ~ \"storage is full or locked\"", "tap PositiveBtn"});
    }
    Pass(1);
    // The message is open again after the second try. With the file gone, the same button now
    // leads on to the first request.
    std::filesystem::remove(home / "locked");
    Play({"tap PositiveBtn", "wait 1", "expect no UISystemMessagePopup"});
    EXPECT_EQ(m_http.requests.size(), 1);
}

TEST_F(WayInTest, SoIsOneInItThatTheServerCantWrite) {
    // The home can be written this time, but a plain file has the name of the server's folder.
    std::ofstream(Files::Home() / LocalServer::Folder) << "somebody else's";
    UIManager::Instance().ShowUI<UITitle>("UITitle");
    Play({"wait 1", "expect UISystemMessagePopup/MessageText ~ \"storage is full or locked\""});
    EXPECT_THAT(m_http.requests, testing::IsEmpty());
}

TEST_F(WayInTest, APlayerWhomTheServerDoesNotKnowMayBeginAnew) {
    UIManager::Instance().ShowUI<UITitle>("UITitle");
    Pass(1);
    ServiceMaintenanceConfig config;
    config.GameDNSList = {{ServiceMaintenanceConfig::Market, {{"0", "http://127.0.0.1:1"}}}};
    // The first request is for the configuration. Its answer names a game server, and the request
    // that follows is the sign-in that playerAsked reads.
    m_http.Answer(WriteJson(config));
    Pass(1);
    // Reads the player's id from the latest request, and fails the test if that body can't be read
    // as a sign-in.
    const auto playerAsked = [&] {
        WebRequest::AuthenticationKit request;
        EXPECT_TRUE(ReadJson(m_http.requests.back().body, request));
        return request.player_id;
    };
    const int64_t player = playerAsked();
    const WebResponse::Response refusal{.result = WebResponse::Response::AnotherPlayer, .errorMessage = "No."};
    Answer(refusal);
    // Either key has to repeat the request with the same id. Being refused again brings the
    // question back for the next round.
    for (const auto& loseNothing : KeysThatLoseNothing) {
        Play({"expect UISystemMessagePopup/MessageText ~ \"which island is yours\""});
        loseNothing();
        EXPECT_EQ(playerAsked(), player);
        Answer(refusal);
    }
    Play({"tap PositiveBtn"});
    Pass(1);
    EXPECT_NE(playerAsked(), player);
    // The configuration, the first sign-in, one repeat for each of the two keys, and the sign-in
    // with a new id.
    EXPECT_EQ(m_http.requests.size(), 5);
}

TEST_F(WayInTest, ASaveFileThatCantBeReadWaitsForTheirWord) {
    WebResponse::GetUserAccount reply;
    reply.user.uid = "ann";
    reply.user.completedTutorial = true;
    const std::string file = "player/" + GameUtil::ToBase64Url("ann") + "/player.dat";
    // Makes a folder with something in it where the save file belongs, so there is something there
    // that can't be read as a file.
    std::filesystem::create_directories(Files::Home() / file / "x");
    WebRequestAPI::GetUserAccount();
    Answer(reply);
    // Neither key may start the game or set the file aside, and the question has to be there again
    // for the next round.
    for (const auto& loseNothing : KeysThatLoseNothing) {
        Play({"expect UIMessagePopup/MessageText ~ \"go on without it\""});
        loseNothing();
        EXPECT_FALSE(UserData::IsInit());
        EXPECT_FALSE(Files::HasPrivate(file + ".aside-1"));
    }
    Play({"tap PositiveBtn", "wait 0.5"});
    EXPECT_TRUE(UserData::IsInit());
    // What was there is kept under another name, and a new file that can be read has taken its
    // place.
    EXPECT_TRUE(Files::HasPrivate(file + ".aside-1"));
    EXPECT_TRUE(Files::ReadPrivate(file));
}
}  // namespace
