/*
 * Plays video advertisements through AdvertisementManager against a fake film network and checks
 * when the player is paid. Show starts a video and returns the number the manager gave it; Open,
 * Reward and Close then send the network's events for that number from another thread. The pay
 * also needs the server's word, which a test supplies through m_http.Answer. The callbacks leave
 * their names in m_notes, so that their order can be compared.
 */
#include "shop/advertisement_manager.h"

#include <thread>

#include "../ui/screen_test.h"
#include "data/user_prefs.h"
#include "player/item_container.h"

namespace {
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using Type = AdvertisementManager::AdvertisementType;

constexpr const char* Confirmed = R"({"result":0,"errorMessage":"","serverTime":"2026-03-05T10:00:00+00:00"})";

// A network that does as the test says.
class FakeFilms : public FilmNetwork {
public:
    // Puts itself in the place of the film network for as long as it lives. The destructor
    // withdraws the pointer, which would otherwise point to a dead object in the next test.
    FakeFilms() { Replace(this); }
    ~FakeFilms() override { Replace(nullptr); }

    void UseClientSideCallbacks(bool use) override { tells = use; }
    void Init(const std::string&) override { ++inits; }
    void Subscribe(Listener& listener) override { listeners.push_back(&listener); }
    void Unsubscribe(Listener& listener) override { std::erase(listeners, &listener); }
    bool IsVideoAvailable() const override { return hasFilm; }
    void LoadVideo() override { ++loads; }
    // Nothing plays: the number is only noted, and the test decides which events follow and when.
    void ShowVideo(int32_t showing) override { showings.push_back(showing); }
    void SetPause(bool paused) override { isPaused = paused; }

    bool tells = false, hasFilm = true, isPaused = false;
    int inits = 0, loads = 0;
    std::vector<Listener*> listeners;
    std::vector<int32_t> showings;
};

class AdvertisementManagerTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIOfflinePopup", "");  // somebody is signed in
        UserPrefs::SetBool("Told_SkipTicket", true);
        // Comes last, but m_films has been in place since the fixture was constructed, so the
        // manager meets the fake and subscribes to it.
        Videos().Init();
    }
    static AdvertisementManager& Videos() { return AdvertisementManager::Instance(); }

    // The name is put before each note, so that two videos in one test can be told apart. The
    // number returned is the last one that reached ShowVideo, so at least one video must have got
    // that far.
    int32_t Show(Type type, const std::string& name = "") {
        const auto note = [this, name](const char* what) { return [=, this] { m_notes.push_back(name + what); }; };
        Videos().ShowAdvertisement(type, {}, {}, note("opens"), note("closes"), note("pays"));
        return m_films.showings.back();
    }
    // Whatever comes does so on a thread of the network.
    void Event(void (FilmNetwork::Listener::*event)(int32_t), int32_t showing) {
        // The thread is joined at once, so the event has been handed over completely before the
        // frames run in which the main thread can act on it.
        std::thread([&] { (m_films.listeners.at(0)->*event)(showing); }).join();
        Pass(0.2f);
    }
    void Open(int32_t showing) { Event(&FilmNetwork::Listener::RewardedVideoOnAdOpenedEvent, showing); }
    void Reward(int32_t showing) { Event(&FilmNetwork::Listener::RewardedVideoOnAdRewardedEvent, showing); }
    void Close(int32_t showing) { Event(&FilmNetwork::Listener::RewardedVideoOnAdClosedEvent, showing); }
    static BigInt Points() { return UserData::UserInventory->AdvertisementPoint(); }

    FakeFilms m_films;
    std::vector<std::string> m_notes;
};

TEST_F(AdvertisementManagerTest, PaysOnceTheVideoIsClosedAndConfirmed) {
    enum Step { Rewarded, Confirms, Closed };
    // These are all the orders there can be: the server is asked only after the reward, so
    // Confirms can't come before Rewarded, which leaves three of six.
    const std::vector<Step> orders[]{
        {Rewarded, Confirms, Closed}, {Rewarded, Closed, Confirms}, {Closed, Rewarded, Confirms}};
    for (const auto& order : orders) {
        m_notes.clear();
        const BigInt before = Points();
        const int32_t showing = Show(Type::Offline);
        Open(showing);
        for (const Step step : order) {
            // Checked before each step, so the pay may come with the last one only, whichever that
            // is.
            EXPECT_EQ(std::ranges::count(m_notes, "pays"), 0);
            if (step == Rewarded) Reward(showing);
            if (step == Closed) Close(showing);
            if (step == Confirms) m_http.Answer(Confirmed);
        }
        EXPECT_THAT(m_notes, ElementsAre("opens", "closes", "pays"));
        EXPECT_EQ(Points() - before, 1);
        EXPECT_FALSE(Screens().IsScreenLock());
    }
    EXPECT_EQ(m_films.loads, 3) << "of the next video";
}

// Between the closing and the server's answer the pay is still open. The screen stays locked for
// that time, so that nobody can tap the button for the smaller pay meanwhile.
TEST_F(AdvertisementManagerTest, NobodyTakesThePlainPayWhileTheServerIsAsked) {
    const int32_t showing = Show(Type::Offline);
    Open(showing);
    Reward(showing);
    Close(showing);
    EXPECT_TRUE(Screens().IsScreenLock());
    m_http.Answer(Confirmed);
    EXPECT_FALSE(Screens().IsScreenLock());
}

TEST_F(AdvertisementManagerTest, AVideoThatIsClosedEarlyEarnsNothing) {
    const int32_t showing = Show(Type::Offline);
    Open(showing);
    Close(showing);
    EXPECT_THAT(m_notes, ElementsAre("opens", "closes"));
    EXPECT_THAT(m_http.requests, IsEmpty());
    EXPECT_FALSE(Screens().IsScreenLock());
}

TEST_F(AdvertisementManagerTest, AVideoDoesntTakeTheRewardOfTheOneBefore) {
    // Both videos are started before any event arrives, so the manager can't go by the latest one
    // and has to use the number in the event. The second closes without a reward and gets no pay,
    // although the first one's is still waiting for the server.
    const int32_t first = Show(Type::Offline, "first "), second = Show(Type::Mail2x, "second ");
    Reward(first);
    Close(first);
    Open(second);
    Close(second);
    m_http.Answer(Confirmed);
    EXPECT_THAT(m_notes, ElementsAre("first closes", "second opens", "second closes", "first pays"));
}

TEST_F(AdvertisementManagerTest, TellsTheServerWhereItWasShown) {
    const std::pair<Type, const char*> cases[]{
        {Type::Offline, "/2"}, {Type::FountainShow, "/1"}, {Type::Photosynthesis, "/3"}, {Type::Mail2x, "/0"}};
    for (const auto& [type, end] : cases) {
        // The request leaves as soon as the reward comes; the video needn't be closed for it.
        Reward(Show(type));
        EXPECT_THAT(m_http.requests.back().url, EndsWith(end));
        m_http.Answer(Confirmed);
    }
}

TEST_F(AdvertisementManagerTest, SaysWhenThereIsNothingToSee) {
    m_films.hasFilm = false;
    for (int asked = 1; asked <= 2; ++asked) {
        // Each question that finds no film also asks for one to be loaded, so the count follows
        // the loop.
        EXPECT_FALSE(Videos().IsAcitvieAdvertisement(Type::Offline));
        EXPECT_EQ(m_films.loads, asked);
    }
    // Two questions were asked, but once the first notice has gone, no second one may follow it.
    Play({"until UIBasicNotification", "until no UIBasicNotification", "wait 1", "expect no UIBasicNotification"});
    Event(&FilmNetwork::Listener::RewardedVideoOnAdShowFailedEvent, Show(Type::Offline));
    Play({"until UIBasicNotification"});
    EXPECT_THAT(m_notes, IsEmpty());
}

TEST_F(AdvertisementManagerTest, BeginsOnce) {
    // SetUp has called Init already, so this is the second call. It must neither start the network
    // again nor subscribe twice, which would deliver each event double.
    Videos().Init();
    EXPECT_EQ(m_films.inits, 1);
    EXPECT_TRUE(m_films.tells);
    EXPECT_THAT(m_films.listeners, ElementsAre(&Videos()));
    World::Pause(true);
    EXPECT_TRUE(m_films.isPaused);
    World::Pause(false);
    EXPECT_FALSE(m_films.isPaused);
}
}  // namespace
