#include "../player/player_test.h"
#include "core/game_notification_manager.h"
#include "core/scene_controller.h"
#include "../net/fake_http.h"
#include "scenes/ui_title.h"
#include "ui/ui_manager.h"

namespace {
class TitleTest : public PlayerTest {
protected:
    void SetUp() override {
        PlayerTest::SetUp();
        m_title = UIManager::Instance().ShowUI<UITitle>("UITitle");
        ASSERT_TRUE(m_title);
    }
    // What the game server was asked for.
    std::vector<std::string> Asked() const {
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

TEST_F(TitleTest, TheAccountIsAskedForOnce) {
    UserData::UserID = "ann";
    m_title->OnLoginComplete(false);
    EXPECT_THAT(Asked(), testing::IsEmpty()) << "the player has yet to tap";
    m_title->OnSkip();
    m_title->OnSkip();
    EXPECT_THAT(Asked(), testing::ElementsAre("GetUserAccount/ann"));
}

TEST_F(TitleTest, MessagesWaitForTheIsland) {
    auto& queue = GameNotificationManager::Instance();
    queue.AddLast(std::make_shared<BasicNotificationArgument>("The otter has brought a shell."));
    queue.Pause(NotificationType::Basic, 1e9f);  // by a guide that was broken off
    SceneController::AppFirst = true;
    m_title->OnShow();
    Frames(30);
    EXPECT_FALSE(queue.IsShow());
    SceneController::AppFirst = false;
    Frames();
    EXPECT_TRUE(queue.IsShow());
}

TEST_F(TitleTest, ANewPlayerGetsAnAccount) {
    m_title->OnLoginComplete(true);
    m_title->OnSkip();
    EXPECT_THAT(Asked(), testing::ElementsAre("CreateUserAccount"));
}
}  // namespace
