/*
 * Covers the presents found on the island, from the request that draws their contents to the guide
 * that explains the first one. PlayGiftRequestsTest opens presents at a running server and
 * compares the counts on both sides. PresentsTest enters the island, moves a place's spawn time
 * with Live, and answers the requests by hand through FakeHttp, so that the contents are known. A
 * FakeHttp has to exist before the tap whose request it should catch.
 */
#include <set>

#include "../server/requests_test.h"
#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"
#include "bubbles/floating_ui.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/event_rows.h"
#include "core/camera_manager.h"
#include "data/localization.h"
#include "events/play_gift_model.h"
#include "events/play_gift_requests.h"
#include "player/item_container.h"
#include "player/play_gift_container.h"
#include "player/user_guides.h"
#include "scenes/main_controller.h"
#include "tutorial/guide.h"
#include "ui/ui_coroutine_skip.h"

namespace {
constexpr int32_t Clam = 1, Parcel = 2, Seashell = 5;

class PlayGiftRequestsTest : public RequestsTest {
protected:
    using Items = WebRequestAPI::Items;
    // What was drawn for somebody who makes 7 gold and 2 hearts a second: "2100 of 2".
    std::string Open(int32_t present, int frames = 2) {
        std::string drawn;
        // Taken before the request, because the callback checks that the seashells have already
        // been added by the time it is called.
        const BigInt shells = UserData::UserInventory->GetCount(Seashell);
        WebRequestAPI::PlayGiftRewardGet(present, 7, 2, [&](const Items&, const Items& items, const Items& always) {
            // Items are joined without a separator, so a draw of one item reads like a single
            // entry of income() below. If nothing is drawn the text stays empty.
            for (const auto& item : items) drawn += item.count + " of " + std::to_string(item.itemID);
            ASSERT_EQ(always.size(), 1u);
            EXPECT_EQ(always[0].itemID, Seashell);
            EXPECT_EQ(UserData::UserInventory->GetCount(Seashell), shells + BigInt::FromText(always[0].count));
        });
        // The callback writes into the locals above, so the reply has to come within these frames.
        // Two do for a plain reply; a lost one needs more.
        Frames(frames);
        return drawn;
    }
    void ExpectSameCounts() const {
        constexpr int32_t LastGrowthItem = 45;  // beyond these are clothes, which somebody wears
        // Goes through what the server has, not what the client has: an item that the client alone
        // holds would not be noticed here.
        const WebResponse::UserAccount account = AtServer();
        for (const ServerParameter::Item& item : account.userInventory)
            if (item.itemID <= LastGrowthItem)
                EXPECT_EQ(UserData::UserInventory->GetCount(item.itemID).ToString(), item.count) << item.itemID;
    }
};

TEST_F(PlayGiftRequestsTest, HoldIncomeOrWhatHelpersGrowOn) {
    // The expected texts come from the table, in the form that Open returns. With the rates of 7
    // and 2, a gold value of 300 gives "2100 of 2" and a heart value of 300 gives "600 of 4".
    const auto income = [](int32_t present) {
        const auto& row = *TableDataManager::GetData<DSPlaygift>(present);
        return std::vector{fmt::format("{} of 4", 2 * row.HeartTimeRewardValue),
                           fmt::format("{} of 2", 7 * row.GoldTimeRewardValue)};
    };
    std::set<std::string> clams, parcels;
    // Repeated draws fall together in the set. Forty are meant to bring up both kinds of income,
    // and the exact match below would fail on a third kind too.
    for (int i = 0; i < 40; ++i) clams.insert(Open(Clam));
    EXPECT_THAT(clams, testing::UnorderedElementsAreArray(income(Clam)));
    // A parcel may hold other things besides, so this asks for both incomes and for items 41 and
    // 45 without ruling out more.
    const auto all =
        testing::AllOf(testing::IsSupersetOf(income(Parcel)), testing::Contains(testing::EndsWith(" of 41")),
                       testing::Contains(testing::EndsWith(" of 45")));
    // testing::Value looks without failing the test, so the drawing stops as soon as everything
    // has turned up. The 400 bound it if something never does, and the check below then tells what
    // is missing.
    for (int i = 0; i < 400 && !testing::Value(parcels, all); ++i) parcels.insert(Open(Parcel));
    EXPECT_THAT(parcels, all);
    ExpectSameCounts();
    EXPECT_THAT(m_log.Errors(), testing::IsEmpty());
    // An unknown present yields nothing. It is asked for after the look at the log, so whatever
    // the refusal writes there does not count.
    EXPECT_EQ(Open(99), "");
}

TEST_F(PlayGiftRequestsTest, AreHadOnceWhenTheReplyGetsLost) {
    // The 60 frames leave time for the request to be sent again after the lost reply. Equal counts
    // afterwards show that the repetition did not grant the present twice on one side.
    m_home.server.Order("drop");
    EXPECT_NE(Open(Clam, 60), "");
    ExpectSameCounts();
}

// The island of somebody who has heard nothing of presents yet.
class PresentsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // The clock is set before the account is made, since the account takes its time from
        // Now().
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1, 10));
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        Enter();
    }
    void Enter() {
        EnterIsland();
        // Tests call Enter again to stand for a restart, so the pointers are fetched anew each
        // time; a reference taken from m_places before that must not be used afterwards.
        m_places = MainController::Instance()->Owner()->GetAllInChildren<PlayGiftModel>();
        ASSERT_EQ(m_places.size(), 3u);
        Screens().FadeOff(0);
        WebRequestManager::Instance().DestroySingleton();  // what was asked on the way in
    }
    // One of them lives on from there for so long.
    void Live(PlayGiftModel& place, double secondsLeft, float seconds = 0.1f) {
        // Zero or less means that the present is due. The place and the frames then advance by the
        // same step, so that 19.9 seconds left and 9.9 lived leave about 10.
        place.m_nextSpawnTime = Now().AddSeconds(secondsLeft);
        for (float time = 0; time < seconds; time += MainController::UpdateStep) {
            place.OnUpdate(MainController::UpdateStep);
            Pass(MainController::UpdateStep);
        }
    }
    // Where the guide leads.
    void OpenTheFirst(FakeHttp& http) {
        // Clearing this one bit makes the guide due again and leaves the other completed guides
        // alone.
        UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::PlayGift);
        Live(*m_places[0], 0, 1);
        Play({"until UIHighlight within 2"});
        GuideScreens::Read();
        Play({"until UIPlayGiftRewardGet within 1"});
        // The popup is already open when the answer comes, as it would be with a slow connection.
        http.Answer(
            R"({"result":0,"serverTime":"2026-05-01T10:00:01Z","rewards":[{"itemID":2,"count":"700"}],"guaranteedRewards":[]})");
        Play({"until UICoroutineSkip within 1", "tap Btn_Skip", "until no UIPlayGiftRewardGet within 6"});
    }
    static FloatingUI* Bubble() {
        // The canvas may hold bubbles of other types, hence the look at m_type. The tests take
        // null to mean that no present is announced.
        for (auto* bubble : MainController::Instance()->WorldSpaceCanvas()->GetAllInChildren<FloatingUI>(false))
            if (bubble->m_type == FloatingUI::PlayGift) return bubble;
        return nullptr;
    }
    static bool HasPresent(const PlayGiftModel& place) { return !place.Owner()->Need("Doorstep").Children().empty(); }
    static int32_t SpawnTimeOf(int32_t index) { return UserData::UserPlayGift->Get(index)->Data->SpawnTime; }

    std::vector<PlayGiftModel*> m_places;
};

TEST_F(PresentsTest, StandInOneQueueThatOutlivesARestart) {
    DateTime latest = Now();
    for (int32_t i = 0; i < 3; ++i) {
        EXPECT_GE(SpawnTimeOf(i), 900);
        // Each place waits from the turn of the one before, not from now. Spawn times of 900, 1200
        // and 900 seconds would come due after 900, 2100 and 3000.
        EXPECT_NEAR(m_places[i]->m_nextSpawnTime.SecondsSince(latest), SpawnTimeOf(i), 1) << i;
        latest = m_places[i]->m_nextSpawnTime;
    }
    // Saving, loading and entering again stand for the restart. The third place is compared
    // because its turn rests on both others.
    UserData::UserPlayGift->Save();
    UserData::UserPlayGift->Load();
    Enter();
    EXPECT_NEAR(m_places[2]->m_nextSpawnTime.SecondsSince(latest), 0, 1);
}

TEST_F(PresentsTest, TheDiverBringsOneAndGoesUnderInThePool) {
    PlayGiftModel& place = *m_places[1];
    // The diver appears between these two calls: with 20.2 seconds left there is none, with 19.9
    // there is.
    Live(place, 20.2);
    EXPECT_FALSE(Scenes::Find("ShellDiver"));
    Live(place, 19.9, 9.9f);
    SceneObject* diver = Scenes::Find("ShellDiver");
    ASSERT_TRUE(diver);
    // The distance is taken on the ground plane, without y; how deep the diver is gets its own
    // check below. About ten seconds are left at this point, and the present is not there yet.
    EXPECT_NEAR(glm::distance(glm::vec2(diver->Position().x, diver->Position().z),
                              glm::vec2(place.Owner()->Position().x, place.Owner()->Position().z)),
                9.5f, 0.2f);
    EXPECT_LT(diver->Position().y, place.Owner()->Position().y - 1.5f);
    EXPECT_FALSE(HasPresent(place));
    Live(place, 10, 10.5f);
    EXPECT_TRUE(HasPresent(place));
    EXPECT_TRUE(Bubble());
    EXPECT_TRUE(Scenes::Find("ShellDiver"));
    // The diver outlasts the delivery, and needs this further time to get out of sight.
    Live(place, 0, 10);
    EXPECT_FALSE(Scenes::Find("ShellDiver"));
}

TEST_F(PresentsTest, TwoTapsOpenOneAndTheNextIsPlanned) {
    PlayGiftModel& place = *m_places[0];
    Live(place, -1);
    ASSERT_TRUE(Bubble());
    FakeHttp http;
    // The first tap already plans the next present, before the server has answered. The second
    // must neither move that plan nor send another request.
    Bubble()->OnClick();
    const DateTime next = place.m_nextSpawnTime;
    EXPECT_GE(next.SecondsSince(Now()), 900);
    Bubble()->OnClick();
    EXPECT_EQ(place.m_nextSpawnTime, next);
    ASSERT_EQ(http.requests.size(), 1u);

    // Of growth items that nobody needs any more, nothing is shown afterwards; the seashells are.
    http.Answer(R"({"result":0,"serverTime":"2026-05-01T10:00:01Z","rewards":[{"itemID":41,"count":"100000"}],)"
                R"("guaranteedRewards":[{"itemID":5,"count":"6"}]})");
    Play({"until UIPlayGiftRewardGet/RewardCount \"x6\" within 1", "expect ExchangeBubble", "expect Gauge"});
    Play({"until no UICoroutineSkip within 4", "tap UIPlayGiftRewardGet/Btn_Ok", "until GainValuesUI within 1"});
    EXPECT_FALSE(HasPresent(place));
    EXPECT_FALSE(Bubble());
    // Opening a present must not leave the basic notifications paused once all its windows are
    // done.
    EXPECT_FALSE(GameNotificationManager::Instance().IsPause(NotificationType::Basic));
}

TEST_F(PresentsTest, TheFirstOneIsExplained) {
    FakeHttp http;
    UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::PlayGift);
    // The place and the container both have to hold the new time, since the container is what gets
    // saved.
    PlayGiftModel::BringForward();
    EXPECT_EQ(UserData::UserPlayGift->Get(0)->m_nextSpawnTime, m_places[0]->m_nextSpawnTime)
        << "through a restart, too";
    EXPECT_LE(m_places[0]->m_nextSpawnTime, Now());
    Live(*m_places[0], 0, 1);
    Play({"until UIHighlight within 2"});
    EXPECT_EQ(GuideScreens::Read(), Text(10030));
    // The highlight has to be gone once the present opens, or it would lie over the popup.
    Play({"until UIPlayGiftRewardGet within 1", "expect no UIHighlight"});
    http.Answer(
        R"({"result":0,"serverTime":"2026-05-01T10:00:01Z","rewards":[{"itemID":2,"count":"700"}],"guaranteedRewards":[]})");
    Play({"until UICoroutineSkip within 1", "tap Btn_Skip", "until UITutorialGuidePopup within 6"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide10");
    Pass(1);
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::PlayGift));
    EXPECT_FALSE(UserData::PlayingGuide);
}

// It is told more of them, when there is time for that; or with the next one, wherever that lies.
TEST_F(PresentsTest, WhoeverHasFoundOneIsLedToNone) {
    FakeHttp http;
    UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::PlayGift);
    // The guide is stopped before the present comes due, so the tap on the bubble is the player's
    // own. The guide therefore stays uncompleted until CatchUp shows its pages after the next
    // entry.
    Guide::LeaveAlone();
    Live(*m_places[0], 0);
    Bubble()->OnClick();
    http.Answer(
        R"({"result":0,"serverTime":"2026-05-01T10:00:01Z","rewards":[{"itemID":2,"count":"700"}],"guaranteedRewards":[]})");
    Play({"until UICoroutineSkip within 1", "tap Btn_Skip", "until no UIPlayGiftRewardGet within 6", "wait 2",
          "expect no UITutorialGuidePopup"});
    EXPECT_FALSE(UserData::HasCompletedGuide(GuideField::PlayGift));
    Enter();
    Guide::CatchUp();
    Play({"until UITutorialGuidePopup within 30", "expect no UIHighlight"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide10");
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::PlayGift));
}

TEST_F(PresentsTest, WhoeverLeavesBeforeTheirPageIsNotLedAgain) {
    FakeHttp http;
    OpenTheFirst(http);
    // The island is left between the opening and the explanation. CatchUp then owes the page
    // alone, without a highlight that leads to another present.
    Enter();
    Guide::CatchUp();
    Play({"until UITutorialGuidePopup within 30", "expect no UIHighlight"});
}

TEST_F(PresentsTest, TheCameraStaysWhereThePlayerTakesItAfterTheFirstOne) {
    FakeHttp http;
    OpenTheFirst(http);
    Screens().Hide("UIHeader");  // as for photographs
    Play({"wait 2", "expect no UITutorialGuidePopup"});
    const SceneObject* camera = CameraManager::Instance().m_worldCamera->Owner();
    // Remembered while the hidden header holds the page back. The comparison below is exact, so
    // even a slight pull of the camera towards the present would fail.
    const glm::vec3 place = camera->Position();
    Screens().ShowUI("UIHeader");
    Play({"until UITutorialGuidePopup within 6"});
    EXPECT_EQ(camera->Position(), place);
}
}  // namespace
