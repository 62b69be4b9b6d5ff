/*
 * Checks the mail box, which joins daily presents from the tables with letters from the server. A
 * present's time follows from the clock whenever the box is asked, and RewardedMails tells whether
 * it has been taken. Announce puts a message for the next present into GameNotificationManager,
 * which holds it back until its hour. The letters are checked for order, expiry and the choice of
 * language.
 */
#include "player_test.h"

#include "player/mail_box.h"
#include "ui/game_notification_manager.h"

using testing::SizeIs;

namespace {
struct MailBoxTest : PlayerTest {
    // The rows have to stand before SetUp signs the player in. The present leads through PackageID
    // 5 to its contents, whose count is far beyond 64 bits and must therefore stay text.
    MailBoxTest() {
        Rows<DSMail>("Key,Advertisement,PackageID,StartHour,ValidHour,Title_Eng\n1,1,5,12,2,Lunch");
        Rows<DSPackage_Setting>("Key,ItemID,Count\n5,2,1000000000000000000000000");
    }
};

TEST_F(MailBoxTest, BringsADailyPresentAtItsHour) {
    const struct {
        int hour;
        int sent;  // hours from the beginning of the day
        // The present is there from 12:00 to 14:00, both included. At 15:00 today's is over, so
        // the box already holds the one of the next day, 36 hours after this day began.
        bool isThere;
    } cases[] = {{10, 12, false}, {12, 12, true}, {14, 12, true}, {15, 36, false}, {36, 36, true}};
    for (const auto& each : cases) {
        SetNow(Today(0).AddHours(each.hour));
        MailBox::Init();
        EXPECT_EQ(MailBox::GetMail(1)->m_sent, Today(0).AddHours(each.sent)) << each.hour;
        EXPECT_EQ(MailBox::IsNew(), each.isThere) << each.hour;
    }
    EXPECT_EQ(MailBox::GetMail(1)->m_items.at(0).count, "1000000000000000000000000");
    EXPECT_EQ(MailBox::GetMail(1)->GetText(Language::ENG), "Lunch");

    // The clock still stands at 12:00 on the next day, the last case above, so this marks that
    // day's present as taken.
    MailBox::RewardedMails.Set(1, Now());
    EXPECT_FALSE(MailBox::IsNew()) << "taken today";
}

// As long as the clock is wrong, the box shows what is there by it.
TEST_F(MailBoxTest, HoldsTodaysPresentAgainOnceTheClockIsRight) {
    SetNow(Today(13));
    MailBox::Init();
    // Init is not called again: GetMails itself has to follow the clock, forwards as well as back.
    for (const int days : {0, 1, 0, -1, 0}) {
        SetNow(Today(13).AddDays(days));
        ASSERT_THAT(MailBox::GetMails(), SizeIs(1)) << days;
        EXPECT_EQ(MailBox::GetMails()[0]->m_sent, Today(12).AddDays(days));
    }
}

TEST_F(MailBoxTest, OneMessageWaitsForEachPresentHoweverOftenThePlayerArrives) {
    Rows<DSMail_Notification>("Key,Title_Eng,Desc_Eng\n1,Lunch,Lunch is ready");
    GameNotificationManager& messages = GameNotificationManager::Instance();
    const auto other = std::make_shared<BasicNotificationArgument>("something else");
    other->m_ticks = Today(20).Ticks();
    messages.AddLast(other);
    // Announced at 10:00, 11:00 and 13:00, always for the present of 12:00, so the later calls
    // must find the waiting message and add no second one.
    MailBox::Announce();
    SetNow(Today(11));
    MailBox::Announce();
    SetNow(Today(13));
    MailBox::Announce();
    const auto waiting = messages.FindAll(NotificationType::Basic);
    ASSERT_THAT(waiting, SizeIs(2));
    // Messages stay in the order in which they were added, although this one is meant for 20:00
    // and the present's for 12:00.
    EXPECT_EQ(waiting[0], other);
    EXPECT_EQ(waiting[1]->m_ticks, Today(12).Ticks());

    // Reading the message plans the next one at once, without another Announce. Afterwards it is
    // the only basic message left, dated 12:00 on the following day.
    waiting[1]->m_resultCallback();  // the player has read it, and leaves the game open
    const auto next = messages.FindAll(NotificationType::Basic);
    ASSERT_THAT(next, SizeIs(1));
    EXPECT_EQ(next[0]->m_ticks, Today(36).Ticks());
}

TEST_F(MailBoxTest, AnnouncesOnlyWhatCanStillBeTaken) {
    Rows<DSMail_Notification>("Key,Title_Eng,Desc_Eng\n1,Lunch,Lunch is ready");
    // This single call at 10:00 serves the whole loop. Whether the message is said is decided anew
    // at each hour: not before 12:00, not once the present is taken, not after it has ended, and
    // again on the next day.
    MailBox::Announce();
    const struct {
        int hour;
        bool isTaken, isSaid;
    } cases[] = {{11, false, false}, {12, false, true}, {13, true, false}, {15, false, false}, {36, false, true}};
    for (const auto& each : cases) {
        SetNow(Today(0).AddHours(each.hour));
        MailBox::RewardedMails.clear();
        if (each.isTaken) MailBox::RewardedMails.Set(1, Today(12));
        EXPECT_EQ(GameNotificationManager::Instance().IsBusy(), each.isSaid) << each.hour;
    }
    // The clock goes back from the next day to 15:00, and announcing again still leaves one
    // message.
    SetNow(Today(15));
    MailBox::Announce();
    EXPECT_THAT(GameNotificationManager::Instance().FindAll(NotificationType::Basic), SizeIs(1));
}

TEST_F(MailBoxTest, ShowsTheNewestLetterFirst) {
    // The letters carry the time they were sent and the time they expire. On 5 March the third has
    // expired and is missing from the list, yet GetMail still finds it by its id.
    MailBox::Load({{"a", "", "A", "2026-03-01T00:00:00Z", "2026-04-01T00:00:00Z", false, {}},
                   {"b", "", "B", "2026-03-04T00:00:00Z", "2026-04-01T00:00:00Z", false, {}},
                   {"c", "", "C", "2026-03-03T00:00:00Z", "2026-03-04T00:00:00Z", false, {}}});
    const auto mails = MailBox::GetMails();
    ASSERT_THAT(mails, SizeIs(2));
    EXPECT_EQ(mails[0]->GetMail<MailBox::ServerMail>().m_id, "b");
    EXPECT_EQ(MailBox::GetMail("c")->m_title, "C");
}

TEST_F(MailBoxTest, ReadsTitlesInManyLanguages) {
    // The wanted language comes first, then English, then one that is there. Text that is not JSON
    // is the title itself, and an empty title stays empty.
    const std::tuple<const char*, Language, const char*> cases[] = {
        {R"({"kor":"A","eng":"B"})", Language::KOR, "A"}, {R"({"kor":"A","eng":"B"})", Language::JPN, "B"},
        {R"({"kor":"A"})", Language::ENG, "A"},           {R"({"vtn":"A","chs":"B"})", Language::ENG, "A"},
        {"Just a title", Language::ENG, "Just a title"},  {"", Language::ENG, ""},
    };
    for (const auto& [title, language, text] : cases)
        EXPECT_EQ(MailBox::ServerMail({"", "", title, "", "", false, {}}).GetText(language), text) << title;
}
}  // namespace
