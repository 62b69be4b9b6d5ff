/*
 * Checks the header's row of event buttons: which are there, how long they say they run, which
 * shine or wear a badge, and when a tap first fetches the new day. SetUp() gives four events
 * nearly four days and adds both facilities they belong to; a test then changes a state in
 * GameEvent, the inventory or the purchase record, and Refresh() redraws the header before Play()
 * looks at it. The web is played by m_http, which keeps the requests to be counted and answers
 * when a test tells it to.
 */
#include "../ui/screen_test.h"
#include "../ui/text_fit.h"

#include <gmock/gmock.h>

#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/server_parameter.h"
#include "economy/services_requests.h"
#include "hud/ui_header.h"
#include "hud/ui_header_events_menu.h"
#include "player/attendance_container.h"
#include "player/facilities_container.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "player/season_pass_container.h"
#include "player/user_data.h"
#include "tutorial/guide.h"

namespace {
constexpr int32_t Nursery = 5, CornerShop = 6, CoralKey = 33, Sunbeam = 32, BottleFilm = 106001, SeasonPass = 104001;

class HeaderEventsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIHeader", "");
        for (const int32_t facility : {Nursery, CornerShop}) UserData::UserFacilities->Add(facility, 1, 1, 1, Now());
        // 3.9 days read as "3 days", with a margin that keeps the text the same while the test
        // runs.
        const std::string end = Now().AddDays(3.9).ToText();
        GameEvent::Load({{"a", 1, true, end}, {"b", 2, true, end}, {"c", 3, true, end}, {"d", 4, true, end}});
        // An open event isn't enough for a button; its state has to have arrived as well, so each
        // gets an empty one.
        GameEvent::Load(ServerParameter::EventFlipCard{});
        GameEvent::Load(ServerParameter::EventLooting{});
        GameEvent::Load(ServerParameter::EventSurpriseShop{});
        LoadSeason({}, {});
        // Without this the state would count as yesterday's, and taps would ask the server first.
        GameEvent::LastRefresh = Now();
        Refresh();
    }
    static void Refresh() {
        Screens().Refresh<UIHeader>();
        Pass(0.1f);
    }
    static void LoadSeason(std::vector<ServerParameter::EventSeasonPassLevel> progress,
                           std::vector<ServerParameter::EventSeasonPassQuest> doing) {
        GameEvent::Load(ServerParameter::EventSeasonPass{"", std::move(progress), 0, "", std::move(doing)}, true);
    }
    size_t Asked() const {
        return std::ranges::count_if(m_http.requests, [](const HttpRequest& request) {
            return request.url.find("Services") != std::string::npos;
        });
    }
};

TEST_F(HeaderEventsTest, AreThereWhileTheyRunForWhoeverHasTheirFacility) {
    Play({"expect Season/ExpireTime \"3 days\"", "expect Cards", "expect Treasures", "expect Chest"});
    // Cards and Chest belong to the nursery, the other two to the corner shop.
    UserData::UserFacilities->Remove(Nursery);
    Refresh();
    Play({"expect no Cards", "expect no Chest", "expect Season", "expect Treasures"});
    GameEvent::UserLooting.reset();  // it didn't arrive
    UserData::UserFacilities->Add(Nursery, 1, 1, 1, Now());
    Refresh();
    Play({"expect Cards", "expect no Treasures"});
    // Less than two seconds remain, so the buttons have to go by themselves, without a refresh.
    ServerSyncTime::Instance().Set(Now().AddDays(3.9).AddSeconds(-2));
    Play({"expect Cards", "until no Cards within 5", "expect no Season"});
}

TEST_F(HeaderEventsTest, TheDaysOfOneDontRunIntoThoseOfTheNext) {
    const std::string end = Now().AddDays(28.9).ToText();
    GameEvent::Load({{"a", 1, true, end}, {"b", 2, true, end}, {"c", 3, true, end}, {"d", 4, true, end}});
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        Refresh();
        Play({"expect Season/ExpireTime ~ \"28\""});
        EXPECT_THAT(TextFit::Faults(), testing::IsEmpty());
    }
}

TEST_F(HeaderEventsTest, OneButtonStandsForAllWithTheIconOfWhatEndsFirst) {
    const UIHeader& header = *Screens().GetUI<UIHeader>();
    const auto worn = [&] {
        return header.GetInChildren<UIHeaderEventsMenu>()->GetImage("Btn_EventsIcon")->ItsSprite();
    };
    const auto icon = [&](const char* event) {
        return header.Owner()->Need(event).Need("Icon").Need<Image>().ItsSprite();
    };
    // Treasures are neither first nor last in the list, so taking either end of it would be
    // noticed.
    const std::string soon = Now().AddDays(1).ToText(), late = Now().AddDays(9).ToText();
    GameEvent::Load({{"a", 1, true, late}, {"b", 2, true, soon}, {"c", 3, true, late}});
    Refresh();
    EXPECT_EQ(worn(), icon("Treasures"));
    // What stays for ever has the button when it is alone, and then its place.
    UserData::RegDate = Now().AddDays(-100);
    GameEvent::Load({{"a", 1, true, late}});
    Refresh();
    EXPECT_EQ(worn(), icon("Cards"));
    Play({"tap Btn_Events", "until no Cards within 1"});
    GameEvent::Clear();
    Refresh();
    Play({"expect no Btn_Events", "until Morning within 1", "tap Morning/Btn_Attendance", "until UIAttendance within 1",
          "expect Morning"});
}

TEST_F(HeaderEventsTest, AnEventWhoseStateDidntArriveHasNoButton) {
    GameEvent::UserLooting.reset();
    GameEvent::UserFlipCard.reset();
    WebRequestAPI::RefreshServices({});
    // The reply opens events 1 and 2 but brings a state for the cards alone, and doesn't name the
    // season's event. So Cards is the one of these buttons that may come back.
    m_http.Answer(
        fmt::format(R"({{"result":0,"serverTime":"{0}","userFlipCard":{{"flipCount":2}},"userEvent":[)"
                    R"({{"eventID":1,"open":true,"expire":"{1}"}},{{"eventID":2,"open":true,"expire":"{1}"}}]}})",
                    Now().ToText(), Now().AddDays(1.1).ToText()));
    Play({"wait 0.2", "expect Cards/ExpireTime \"1 day\"", "expect no Treasures", "expect no Season"});
}

TEST_F(HeaderEventsTest, EachPairShinesOnceUntilItIsTapped) {
    // Season and Treasures hang on facility 6, Cards and Chest on 5, and one of each pair shines.
    // Tapping Cards ends it for the nursery, while Season, still untapped, shines again when the
    // row unfolds.
    Play({"expect Season/6-Lock", "expect no Treasures/6-Lock", "expect Cards/5-Lock", "expect no Chest/5-Lock",
          "wait 0.5", "tap Cards/Btn_PlayEvent", "until UIFlipCardGame within 1", "wait 0.5", "back",
          "until no UIFlipCardGame within 1", "tap Btn_Events", "until Season/6-Lock within 1",
          "expect no Cards/5-Lock"});
}

// A hand may point at what lies below it, and what is new in it shines only once.
TEST_F(HeaderEventsTest, TheRowFoldsForAGuideAndUnfoldsAgain) {
    bool isDone = false;
    Guide guide("Elsewhere");
    guide.TakeTurn();
    // The guide points until isDone is set, so the test decides when the row may unfold.
    guide.Step([] { Guide::PointAt(*Screens().GetUI<UIHeader>()->GetButton("Btn_Option")->Owner()); },
               [&isDone] { return isDone; });
    guide.Start([] {
        Guide::Hush();
        Guide::End();
    });
    // Longer than the row stays open by itself, as the last line shows, so the time of shining
    // mustn't run out while it is folded.
    Play({"wait 0.5", "expect no Season", "wait 10"});
    isDone = true;
    Play({"until Season/6-Lock within 1", "wait 6", "expect Season", "until no Season within 3"});
}

TEST_F(HeaderEventsTest, ABadgeSaysThatThereIsSomethingToDo) {
    const auto cards = [](std::vector<int32_t> flipped, int32_t flips, bool available) {
        GameEvent::Load(ServerParameter::EventFlipCard{"", 0, {}, std::move(flipped), flips, "", available});
    };
    const auto points = [](int32_t count) { UserData::UserInventory->Set(Sunbeam, count); };
    // What counts is today's films, bought less before: 12 - 10 leaves at least one to watch, 13 -
    // 10 none.
    const auto films = [](int32_t bought, int32_t before) {
        PurchaseRecord::Load({{BottleFilm, bought, Now().ToText()}});
        GameEvent::Load(ServerParameter::EventLooting{"", before, ""});
    };
    // The price in keys is read from the product, so the cases around it hold when the table
    // changes: one key short, then just enough.
    const int32_t keys = TableDataManager::GetData<DSProducts>(GameSetting::EventInt("SurpriseShopRandomBoxProductID"))
                             ->SubstituteItemValue;
    std::vector<ServerParameter::EventSeasonPassLevel> levels;
    // All levels have both presents taken; the last case removes one level, and its present is
    // owed again.
    for (const DSSeasonpass_Setting& level : TableDataManager::TableOf<DSSeasonpass_Setting>())
        levels.push_back({level.Key(), true, true});
    // Each case keeps what the ones before it left, so their order matters. 9 points reach no
    // level and 10 the first, whose free present invites; once that is had, buying the pass makes
    // the second present due. 30 points then reach another level.
    const struct {
        const char* button;
        std::function<void()> prepare;
        bool invites;
    } cases[] = {
        {"Chest", [&] { UserData::UserInventory->Set(CoralKey, keys - 1); }, false},
        {"Chest", [&] { UserData::UserInventory->Set(CoralKey, keys); }, true},
        {"Cards", [&] { cards({2, 1}, 2, true); }, true},
        {"Cards", [&] { cards({2, -1}, 2, true); }, false},
        {"Cards", [&] { cards({2, 1}, 3, true); }, false},
        {"Cards", [&] { cards({2, 0}, 0, false); }, false},
        {"Treasures", [&] { films(12, 10); }, true},
        {"Treasures", [&] { films(13, 10); }, false},
        // A reached quest, then the present of the first level, the second one for whoever has the pass, and that of
        // each further level. At the top quests bring nothing more.
        {"Season", [&] { points(9), LoadSeason({}, {{1, false, 0}}); }, false},
        {"Season", [&] { LoadSeason({}, {{1, true, 1000}}); }, false},
        {"Season", [&] { LoadSeason({}, {{1, false, 1000}}); }, true},
        {"Season", [&] { points(10), LoadSeason({}, {}); }, true},
        {"Season", [&] { LoadSeason({{1, true, false}, {2, false, false}}, {}); }, false},
        {"Season", [] { PurchaseRecord::Load({{SeasonPass, 1, Now().ToText()}}); }, true},
        {"Season", [&] { LoadSeason({{1, true, true}}, {}); }, false},
        {"Season", [&] { points(30); }, true},
        {"Season", [&] { points(1'000'000), LoadSeason(levels, {{1, false, 1000}}); }, false},
        {"Season", [&] { levels.pop_back(), LoadSeason(levels, {}); }, true},
    };
    for (const auto& each : cases) {
        each.prepare();
        Refresh();
        const std::string line = fmt::format("expect {}{}/PlayEvent_Noti", each.invites ? "" : "no ", each.button);
        SCOPED_TRACE(&each - cases);
        Play({line.c_str()});
    }
}

TEST_F(HeaderEventsTest, ACalendarStaysForAsLongAsItOwesSomething) {
    constexpr int32_t Welcome = 2, SecondPresents = 107001;
    UserData::UserAttendance->Add(AttendanceData::Create(Welcome, 3, 1, Now()));
    // The purchase makes further presents due, which are counted apart from the free ones.
    PurchaseRecord::Load({{SecondPresents, 1, Now().ToText()}});
    Refresh();
    Play({"expect Welcome/Attendance_Noti", "expect Welcome/Timebg"});
    // On day 20 the calendar's time is over and so is its clock, but the bought presents are still
    // owed.
    ServerSyncTime::Instance().Set(UserData::RegDate.AddDays(20));
    Refresh();
    Play({"expect Welcome/Attendance_Noti", "expect no Welcome/Timebg"});
    // Three days had and three extra presents taken: nothing is owed, and the button goes.
    UserData::UserAttendance->Get(Welcome)->m_extra = 3;
    Refresh();
    Play({"expect no Welcome"});
}

// What is reached is paid one after the other before new quests are dealt. Meanwhile the day may end that they are of.
TEST_F(HeaderEventsTest, ANewDealOfTheSeasonEndsWithItsDay) {
    // Two reached quests, so that a second payment would have to follow the first.
    LoadSeason({}, {{1, false, 10}, {2, false, 10}});
    UserData::UserInventory->Set(UserData::UserInventory->StoneID(), 500);
    const auto asked = [this] {
        return std::ranges::count_if(m_http.requests, [](const HttpRequest& request) {
            return request.url.find("SeasonPassQuest") != std::string::npos;
        });
    };
    Screens().ShowUI("UISeasonPass");
    Play({"wait 0.5", "tap Btn_ShowQuestList", "wait 0.7", "tap Btn_Refresh", "until UIMessagePopup within 1",
          "wait 0.5", "tap PositiveBtn", "wait 0.3"});
    EXPECT_EQ(asked(), 1);
    // The first payment is answered with a time after midnight. Neither the second payment nor the
    // new deal may follow, as both are for quests of a day that is over, so the count stays at
    // one.
    m_http.Answer(fmt::format(R"({{"result":0,"serverTime":"{}"}})", Now().AddDays(1).Midnight().ToText()));
    Pass(0.1f);
    EXPECT_EQ(asked(), 1);
}

TEST_F(HeaderEventsTest, AskForTheNewDayFirst) {
    GameEvent::LastRefresh = Now().AddDays(-1);
    Play({"wait 0.5", "tap Btn_Events", "wait 0.6"});  // it was unfolded for what is new
    for (const char* tap : {"tap Chest/Btn_PlayEvent", "tap Season/Btn_PlayEvent"}) {
        Play({"tap Btn_Events", "wait 0.3", tap, "wait 0.3"});
        EXPECT_TRUE(Screens().IsShowProgress());
        // No answer comes here, so the progress is taken away by hand before the next tap.
        Screens().HideProgress();
    }
    EXPECT_EQ(Asked(), 2u);
    GameEvent::LastRefresh = Now();
    Play({"tap Btn_Events", "wait 0.3", "tap Chest/Btn_PlayEvent", "wait 0.3"});
    EXPECT_EQ(Asked(), 2u);

    OpenSample("UILootingShop", "");
    Pass(0.5f);
    GameEvent::LastRefresh = Now().AddDays(-1);
    Play({"tap UILootingShop/Btn_AdvertisementPass", "wait 0.3"});
    EXPECT_EQ(Asked(), 3u) << "before a pass is spent on what was counted yesterday";
}
}  // namespace
