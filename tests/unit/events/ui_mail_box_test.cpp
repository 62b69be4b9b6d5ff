/*
 * Plays the mail window with a faked server: letters come from MailBox::Load, others from the
 * table DSMail, and Asked counts what the taps have sent. SetUp fixes the clock at noon and marks
 * the table's letters as taken, so that a test sees just the letters it loads. After changing the
 * letters or the clock, tests call Refresh and let some time pass before they look. Where the
 * window must react by itself, Refresh is left out.
 */
#include "../ui/screen_test.h"
#include "common/tables/event_rows.h"
#include "engine/input.h"
#include "engine/interface/interface.h"
#include "player/item_container.h"
#include "player/mail_box.h"

namespace {
constexpr int32_t SkipTicket = 8, Breakfast = 1;

// Two letters for somebody with a pass, who has taken those of the day.
class UIMailBoxTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // The clock is set before anything reads it, because the letters' dates and the hours of
        // the daily ones are fixed and would otherwise depend on the day of the run.
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1, 12));
        EnterIsland();
        for (const DSMail& mail : TableDataManager::TableOf<DSMail>()) MailBox::RewardedMails.Set(mail.Key(), Now());
        UserData::UserInventory->Set(SkipTicket, 2);
        MailBox::Load({Letter("a"), Letter("b")});
        Screens().ShowUI("UIMailBox");
        Pass(0.5f);
    }
    // The end is midnight at the start of 8 May, so the window names 7 May as the last day. Each
    // letter holds 5 of item 3.
    static ServerParameter::Mail Letter(const std::string& id) {
        return {id, "", "From " + id, "2026-05-01T00:00:00Z", "2026-05-08T00:00:00Z", true, {{3, "5"}}};
    }
    size_t Asked() const {
        return static_cast<size_t>(std::ranges::count_if(m_http.requests, [](const HttpRequest& each) {
            return each.url.find("api/v1/MailBox") != std::string::npos;
        }));
    }
};

TEST_F(UIMailBoxTest, ALetterMakesRoomForAnotherThatArrivedMeanwhile) {
    Play({"expect UIMailSlot count 2", "expect ExpireTimeText \"2026/05/07\"", "expect Btn_AdvertisementPass",
          "expect no Btn_Advertisement"});
    MailBox::Load({Letter("c"), Letter("b")});
    Screens().Refresh<class UIMailBox>();
    Play({"wait 0.1", "expect UIMailSlot count 2", "expect MailText \"From c\"", "wait 0.5", "tap Btn_Get"});
    // The tapped letter "c" disappears between the tap and its effect. The tap must then come to
    // nothing, rather than take "b", which has moved up.
    MailBox::Load({Letter("b")});  // the button still bounces
    Pass(1);
    EXPECT_EQ(Asked(), 0u);
    Play({"expect UIMailSlot count 1", "tap Btn_Get", "wait 0.5"});
    EXPECT_EQ(Asked(), 1u);
    EXPECT_TRUE(Screens().IsScreenLock());
}

TEST_F(UIMailBoxTest, ASecondTapDoesNotTakeTheNextLetter) {
    MailBox::Load({Letter("b")});
    Screens().Refresh<class UIMailBox>();
    Play({"wait 0.1", "expect MailText \"From b\""});
    // The place is looked up once and touched directly, as a finger would that stays where it is
    // while the list moves beneath it.
    const glm::vec2 place = *Interface::PlaceOf(*Screens().GetUI("UIMailBox")->Owner()->Find("Btn_Get"));
    const auto tap = [place] {
        for (const auto phase : {Input::Touch::Phase::Began, Input::Touch::Phase::Ended}) {
            Input::FeedTouch(1, phase, place);
            Pass(0.04f);
        }
        Pass(0.3f);
    };
    // This tap begins about 0.1 seconds after the list changed and is ignored. It lasts 0.38
    // seconds, so after the next 0.1 the second begins at about 0.58 and is heard.
    tap();
    EXPECT_EQ(Asked(), 0u);
    Pass(0.1f);
    tap();
    EXPECT_EQ(Asked(), 1u);
}

TEST_F(UIMailBoxTest, TheNextDaysLettersComeToWhoeverStays) {
    MailBox::Load({});
    EXPECT_FALSE(MailBox::IsNew());
    // The marks from SetUp hold for their day only. With no letter loaded, the two slots a day
    // later must come from the table.
    ServerSyncTime::Instance().Set(Now().AddDays(1));
    Screens().Refresh<class UIMailBox>();
    Play({"wait 0.1", "expect no EmptyText", "expect UIMailSlot count 2"});
}

// The server takes it for as long.
TEST_F(UIMailBoxTest, WhatEndsWhileSomebodyReadsItCanBeTakenForAnHour) {
    const auto setClock = [](int day, int hour, int minute) {
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, day, hour, minute));
        Screens().Refresh<class UIMailBox>();
        Pass(0.1f);
    };
    MailBox::RewardedMails.Remove(Breakfast);
    MailBox::Load({Letter("b")});
    setClock(1, 12, 59);
    Play({"expect MailText \"Breakfast for everybody\""});
    setClock(1, 13, 59);
    Play({"expect MailText \"Breakfast for everybody\""});
    // Set without Refresh: the open window has to drop the breakfast by itself two seconds after
    // 14:00, show the next letter and tell why.
    ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1, 14, 0, 2));
    Play({"until MailText \"From b\" within 1", "until UIBasicNotification/ToastMsg ~ \"time is over\" within 10"});
    // Letter "b" ended at 0:00 on this day. At 0:59 it is 59 minutes late, still within the hour,
    // and the tap sends a request.
    setClock(8, 0, 59);
    Play({"tap Btn_Get", "wait 0.5"});
    EXPECT_EQ(Asked(), 1u);
}

TEST_F(UIMailBoxTest, IsAPictureWhenItIsEmpty) {
    Play({"expect no EmptyText"});
    MailBox::Load({});
    Screens().Refresh<class UIMailBox>();
    Play({"wait 0.1", "expect EmptyText", "expect Picture", "expect no UIMailSlot", "back", "wait 0.5",
          "expect no UIMailBox"});
}
}  // namespace
