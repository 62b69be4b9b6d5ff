/*
 * Checks how the game signs its player in through a platform kit and what it reports along the
 * way. ScriptedKit takes the kit's place, writes down the calls that matter and replies before a
 * call returns, so a test can look at the outcome right after Init. Its fields must be set
 * beforehand. A test that wants a whole new start destroys the singleton first; otherwise a later
 * Init skips what is already done.
 */
#include "net/user_authorization.h"

#include "../player/player_test.h"
#include "net/analytics_mananger.h"

namespace {
// Answers as a test has written down, one sign-in after the other.
class ScriptedKit : public PlatformKit {
public:
    ScriptedKit() { Replace(this); }
    ~ScriptedKit() override { Replace(nullptr); }

    void SetUp(const Configuration&, OnSetUp done) override {
        calls.emplace_back("set up");
        done(Success, "device");
    }
    void CheckMaintenance(OnResult done) override {
        calls.emplace_back("maintenance");
        done(isClosed ? Failed : Success);
    }
    void AskForPush() override {}
    void SetRemotePush(bool notices, bool, OnResult done) override {
        calls.emplace_back(notices ? "push" : "no push");
        done(Success);
    }
    void SetLanguage(const std::string&) override {}
    bool CanLink(Provider) const override { return false; }
    void Link(Provider, OnResult done) override { done(Failed); }
    void SignIn(OnSignIn done) override { Answer("sign in", done); }
    void SignOut(OnResult done) override {
        calls.emplace_back("sign out");
        done(Success);
    }
    void ShowConflict(OnSignIn done) override { Answer("conflict", done); }
    void ShowSignInChoice(OnSignIn done) override { Answer("choice", done); }
    void UpdatePromotions() override {}
    void GetBadges(std::function<void(const std::vector<Badge>&)> done) override { done({}); }
    void ShowPage(Page, OnPage report) override { report({}); }
    void SendEvent(const std::string& key) override { sent.push_back(key); }
    void SendRecord(const std::string& json) override { sent.push_back(json); }

    std::vector<int32_t> results;  // of the sign-ins to come; then success
    std::vector<LinkedProvider> providers;
    std::vector<std::string> calls;
    std::vector<std::string> sent;
    bool isClosed = false;
    bool hasPlayer = true;

private:
    // Uses up one entry of results for each sign-in, conflict or choice, and succeeds once they
    // run out. A player comes along only with a success while hasPlayer is set; otherwise the
    // result arrives alone.
    void Answer(const char* call, const OnSignIn& done) {
        calls.emplace_back(call);
        int32_t result = Success;
        if (!results.empty()) {
            result = results.front();
            results.erase(results.begin());
        }
        if (result == Success && hasPlayer)
            done(result, PlayerInfo{.playerID = 7, .playerToken = "token", .providers = providers});
        else
            done(result, std::nullopt);
    }
};

class UserAuthorizationTest : public PlayerTest {
protected:
    static UserAuthorization& Authorization() { return UserAuthorization::Instance(); }
    // The last thing that was reported to the game's makers.
    std::string Reported() const { return m_kit.sent.back(); }

    ScriptedKit m_kit;
    Log::Capture m_log;
};

TEST_F(UserAuthorizationTest, FollowsUpFailedSignIns) {
    // Take {-5, -1200007}: the sign-in gets -5, so a choice is shown; that gets -1200007, so the
    // conflict is shown; the list is now empty, and the conflict ends in success. After -1200008
    // nothing more is tried and the player stays out.
    const struct {
        std::vector<int32_t> results;
        std::vector<std::string> calls;  // after the first sign-in
        bool isIn;
    } cases[]{
        {{}, {}, true},
        {{-1200013}, {"sign out", "sign in"}, true},
        {{-1200001, -1200301}, {"sign out", "sign in", "sign out", "sign in"}, true},
        {{-1200007}, {"conflict"}, true},
        {{-5, -1200007}, {"choice", "conflict"}, true},
        {{-1200008}, {}, false},
    };
    for (const auto& each : cases) {
        m_kit.results = each.results;
        m_kit.calls.clear();
        // Without a new object, Init would not set the kit up again and the expected calls would
        // differ.
        Authorization().DestroySingleton();
        Authorization().Init();
        std::vector<std::string> calls{"set up", "push", "maintenance", "sign in"};
        calls.insert(calls.end(), each.calls.begin(), each.calls.end());
        EXPECT_EQ(m_kit.calls, calls);
        EXPECT_EQ(Authorization().IsInit(), each.isIn);
    }
}

TEST_F(UserAuthorizationTest, RemembersHowThePlayerSignedIn) {
    // Two providers are linked, and the second, Google, sets both the platform and the report.
    m_kit.providers = {{PlatformKit::Provider::Apple, "a"}, {PlatformKit::Provider::Google, "g"}};
    m_kit.results = {PlatformKit::ExistingSession};
    Authorization().Init();
    EXPECT_EQ(UserAuthorization::CurrentPlatform(), UserAuthorization::AuthorizationPlatform::GPGS);
    EXPECT_EQ(UserAuthorization::KitPlayerID, 7);
    EXPECT_EQ(Reported(), "googlelogin-manually");
}

TEST_F(UserAuthorizationTest, RecordsNameTheirPlayer) {
    // The quotes must come out escaped, or the record would be broken JSON.
    UserData::UserID = "ann \"a\"";
    AnalyticsMananger::Instance().Event(AnalyticsMananger::EventType::npc_count, 3);
    EXPECT_EQ(Reported(), R"({"category":"test_npc_count","uid":"ann \"a\"","npc_count":3})");
}

TEST_F(UserAuthorizationTest, HalfAnHourOfPlayIsReportedOnce) {
    Authorization().Init();
    Authorization().DestroySingleton();
    Authorization().Init();
    constexpr double Frame = 0.1;  // the longest that counts
    // 1795 seconds stay just short of the 1800 in half an hour. The next 2000 make 3795, which is
    // past a second half hour too, and still one report is expected.
    Frames(static_cast<int>(1795 / Frame), Frame);
    EXPECT_NE(Reported(), "playtime30minutes");
    Frames(static_cast<int>(2000 / Frame), Frame);
    EXPECT_EQ(std::ranges::count(m_kit.sent, "playtime30minutes"), 1);
}

TEST_F(UserAuthorizationTest, ALaterTitleOnlyAsksWhetherTheServicesAreUp) {
    Authorization().Init();
    m_kit.calls.clear();
    // Closed services end the signed-in state, and the next Init restores it without another
    // sign-in.
    m_kit.isClosed = true;
    Authorization().Init();
    EXPECT_FALSE(Authorization().IsInit());
    m_kit.isClosed = false;
    Authorization().Init();
    EXPECT_TRUE(Authorization().IsInit());
    EXPECT_THAT(m_kit.calls, testing::ElementsAre("maintenance", "maintenance"));
}

TEST_F(UserAuthorizationTest, TheKitIsSetUpOnceAlsoWhenThereIsNoPlayerYet) {
    m_kit.hasPlayer = false;
    Authorization().Init();
    // Neither a success without a player nor a blocked player counts as signed in, yet the kit
    // stays set up: the third Init begins with the maintenance check.
    m_kit.results = {PlatformKit::BlockedPlayer};
    Authorization().Init();
    EXPECT_FALSE(Authorization().IsInit());
    m_kit.calls.clear();
    m_kit.hasPlayer = true;
    Authorization().Init();
    EXPECT_TRUE(Authorization().IsInit());
    EXPECT_THAT(m_kit.calls, testing::ElementsAre("maintenance", "sign in"));
}

TEST_F(UserAuthorizationTest, WhoeverSignsOutIsAskedForAgain) {
    Authorization().Init();
    m_kit.calls.clear();
    // Init runs inside the callback of the sign-out, so it has finished by the next line.
    Authorization().SignOut([] { Authorization().Init(); });
    EXPECT_TRUE(Authorization().IsInit());
    EXPECT_THAT(m_kit.calls, testing::ElementsAre("sign out", "maintenance", "sign in"));
}

TEST_F(UserAuthorizationTest, AGuestStaysTheSame) {
    // Takes the scripted kit away, so the replies come from the kit that serves when none is set.
    PlatformKit::Replace(nullptr);
    const auto signIn = [] {
        Authorization().DestroySingleton();
        Authorization().Init();
        return std::make_tuple(UserAuthorization::KitDID, UserAuthorization::KitPlayerID,
                               UserAuthorization::UserPlayerToken);
    };
    const auto first = signIn();
    EXPECT_EQ(signIn(), first);
    EXPECT_GE(std::get<2>(first).size(), 32);
}
}  // namespace
