/*
 * Plays claims of letters, achievements, passes, season rewards and timed presents against the
 * real server, losing the reply or killing the game on the way, and checks that they are paid
 * once. Claim() orders the mishap, sends the request and then refreshes; Has() compares the
 * device's count with that in the server's database. Tests that start from ServerTest send
 * requests to the server directly and look at its refusals. The clock begins on a Monday at nine
 * and the tests move it by hand, so the order of the steps decides which day and hour a claim
 * falls into.
 */
#include "../server/device_test.h"

#include <gmock/gmock.h>

#include "actors/child_requests.h"
#include "actors/growth_requests.h"
#include "actors/special_requests.h"
#include "common/purchase_rule.h"
#include "common/tables/item_rows.h"
#include "common/wire/event_operations.h"
#include "common/wire/mail_operations.h"
#include "common/wire/quest_operations.h"
#include "economy/achievements_manager.h"
#include "economy/facility_requests.h"
#include "economy/services_requests.h"
#include "events/achievements_requests.h"
#include "events/mail_requests.h"
#include "events/season_pass_requests.h"
#include "facilities/nest_requests.h"
#include "net/health_requests.h"
#include "net/server_sync_time.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/daily_reset.h"
#include "player/food_quest.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/mail_box.h"
#include "player/nest_reward_container.h"
#include "player/play_gift_container.h"
#include "player/quest_container.h"
#include "player/season_pass_container.h"
#include "player/user_duration.h"
#include "server/player.h"
#include "shop/advertisement_manager.h"
#include "shop/advertisement_requests.h"
#include "shop/purchase_requests.h"
#include "whale/whale_requests.h"

using testing::HasSubstr;
using testing::SizeIs;
using enum MailGetRewardType;

namespace {
constexpr int32_t Gold = 2, Stone = 3, Heart = 4, Point = 6, Pass = 8, Feeding = 7;
constexpr int32_t Breakfast = 1, Lunch = 2, GoodNight = 3;

// Whoever claims something at the real server has it once, whatever becomes of the reply.
class ClaimsTest : public DeviceTest {
protected:
    enum class Fate { Arrives, GetsLost, TheGameDies };
    static constexpr Fate Fates[]{Fate::Arrives, Fate::GetsLost, Fate::TheGameDies};

    // The order has to come before the request it spoils. Where the game dies the task isn't
    // awaited, as it goes down with the game; in the other cases it must complete, after a lost
    // reply too.
    void Claim(Fate fate, const std::function<WebTask()>& ask) {
        if (fate != Fate::Arrives) home.server.Order("drop");
        const WebTask task = ask();
        if (fate == Fate::TheGameDies) {
            Frames(2);
            DieAndStart();
        } else {
            Await(task);
        }
        // The box and the events are fetched anew, and a game that died hears here what it had
        // missed, before the test counts.
        Await(WebRequestAPI::RefreshServices({}));
    }
    static void Await(const WebTask& task) {
        for (int i = 0; i < 100 && !task.IsOver(); ++i) Frames(1);
        EXPECT_TRUE(task.IsCompleted()) << task.Error();
    }
    WebResponse::UserAccount AtServer() {
        // What the device knows goes to the server first, otherwise the comparison would be with
        // an older state. The query names no player, so it counts on there being one.
        Await(WebRequestAPI::SyncUserData({}));
        Player player;
        ReadJson(home.ReadPlayers("select state from players"), player);
        return player.account;
    }
    static std::string AnyChild() {
        for (const ChildData& child : UserData::UserChildren->GetAll())
            if (!child.m_dummy) return child.Key;
        return "";
    }
    // What game and server agree on.
    int64_t Has(int32_t item) {
        // Both counts are compared as text and turned into a number only afterwards. Has() syncs
        // each time, so it does more than read.
        const std::string count = UserData::UserInventory->GetCount(item).ToString();
        EXPECT_EQ(count, CountOf(AtServer(), item)) << "item " << item;
        return std::stoll(count);
    }
};

TEST_F(ClaimsTest, ALetterIsReadOnce) {
    for (const Fate fate : Fates)
        for (const MailGetRewardType how : {None, Advertisement, AdvertisementPass}) {
            SCOPED_TRACE(fmt::format("fate {}, taken by {}", static_cast<int>(fate), static_cast<int>(how)));
            home.server.Order("letter \"Found on the beach\" Gold 100");
            home.server.Order("give 8 1");
            EndAndStart();
            Await(WebRequestAPI::RefreshServices({}));
            const auto letters = MailBox::GetMails();
            const auto letter = std::ranges::find_if(
                letters, [](const auto& each) { return each->GetText(Language::ENG) == "Found on the beach"; });
            ASSERT_NE(letter, letters.end());
            const int64_t gold = Has(Gold), points = Has(Point), passes = Has(Pass);
            Claim(fate, [&] { return WebRequestAPI::GetAttachedItems((*letter)->Id(), how); });
            // A film or a pass doubles the 100 gold and brings one point besides; only the pass is
            // used up.
            EXPECT_EQ(Has(Gold) - gold, how == None ? 100 : 200);
            EXPECT_EQ(Has(Point) - points, how == None ? 0 : 1);
            EXPECT_EQ(Has(Pass) - passes, how == AdvertisementPass ? -1 : 0);
            EXPECT_THAT(MailBox::GetMails(), SizeIs(letters.size() - 1));
        }
}

TEST_F(ClaimsTest, ADailyLetterIsReadOnceADay) {
    home.clock.Advance(3 * 3600);  // until noon
    for (const Fate fate : Fates) {
        SCOPED_TRACE(static_cast<int>(fate));
        const DSPackage_Setting& inside =
            RowsOf<DSPackage_Setting>(TableDataManager::GetData<DSMail>(Lunch)->PackageID)[0];
        const int64_t before = Has(inside.ItemID);
        Await(WebRequestAPI::RefreshServices({}));
        const size_t letters = MailBox::GetMails().size();
        Claim(fate, [] { return WebRequestAPI::GetRewardedMail(Lunch, Advertisement); });
        EXPECT_EQ(Has(inside.ItemID) - before, 2 * std::stoll(inside.Count)) << "for a film";
        EXPECT_FALSE(MailBox::GetMail(Lunch)->Has());
        EXPECT_THAT(MailBox::GetMails(), SizeIs(letters - 1));
        // The letter opens once a day, so the next fate needs the next noon.
        home.clock.Advance(DateTime::SecondsPerDay);
    }
}

// The box is filled anew while the reply is under way.
TEST_F(ClaimsTest, ALetterBringsWhatWasInItWhenItWasOpened) {
    Await(WebRequestAPI::RefreshServices({}));
    const auto letters = MailBox::GetMails();
    const auto welcome =
        std::ranges::find(letters, MailBox::MailData::Type::Server, [](const auto& each) { return each->m_type; });
    ASSERT_NE(welcome, letters.end());
    const ServerParameter::Item inside = (*welcome)->m_items.at(0);
    const int64_t before = Has(inside.itemID);
    const WebTask task = WebRequestAPI::GetAttachedItems((*welcome)->Id(), None);
    // Emptying the box takes the letter away from under the request, so what it pays can't be
    // looked up there when the reply comes.
    MailBox::Init();
    Await(task);
    EXPECT_EQ(Has(inside.itemID) - before, std::stoll(inside.count));
}

TEST_F(ClaimsTest, EachLevelOfAnAchievementPaysOnceAndKeepsTheCount) {
    const auto levels = RowsOf<DSWhale_Achievementslist>("feeding");
    std::map<int32_t, int64_t> expected;
    // Levels may share a reward item, so the expected counts are kept by item and not by level.
    // They start from what is there now.
    for (const DSWhale_Achievementslist& level : levels) expected[level.RewardItemID] = Has(level.RewardItemID);
    for (size_t i = 0; i < std::size(Fates); ++i) expected[levels[i].RewardItemID] += levels[i].RewardItemCount;
    AchievementsManager& manager = AchievementsManager::Instance();
    manager.Count(AchievementsManager::Type::Feeding, levels[std::size(Fates) - 1].Value);
    // Asked anew each time, as a restart loads the record again and a pointer kept from before
    // could be stale.
    const auto record = [] { return UserData::UserAchievements->Get(Feeding); };
    for (const Fate fate : Fates) {
        SCOPED_TRACE(static_cast<int>(fate));
        const int32_t level = record()->m_level, count = record()->m_count;
        Claim(fate, [&] {
            const WebTask task = WebRequestAPI::CompleteAchievements(Feeding, {});
            // The request is on its way by then, so the feeding below falls between the claim and
            // its reply.
            if (fate == Fate::GetsLost) Frames(2);
            // A game that is about to die is left out, as its count would be lost with it.
            if (fate != Fate::TheGameDies) manager.Event(AchievementsManager::Type::Feeding);  // meanwhile
            return task;
        });
        EXPECT_EQ(record()->m_level, level + 1);
        // The comparison counts as one or zero: a feeding during the claim has to survive the
        // reply, and paying doesn't take anything off the count.
        EXPECT_EQ(record()->m_count, count + (fate != Fate::TheGameDies));
    }
    for (const auto& [item, count] : expected) EXPECT_EQ(Has(item), count);
    // The count is now the third level's value plus two, which doesn't pay for anything further.
    EXPECT_FALSE(record()->IsClaimable());
}

TEST_F(ClaimsTest, APassIsGoneWithWhatItHasBrought) {
    using enum AdvertisementManager::AdvertisementType;
    home.server.Order("give 8 9");
    EndAndStart();
    for (const auto place : {FountainShow, Offline, Photosynthesis, TastingSpoon}) {
        const int64_t passes = Has(Pass);
        bool isHad = false;
        AdvertisementManager::Instance().SpendPass(place, [&] { isHad = true; });
        Frames(5);
        EXPECT_TRUE(isHad);
        EndAndStart();
        EXPECT_EQ(Has(Pass), passes - 1) << static_cast<int>(place);
    }
}

// Only the game can give these. When it dies before it hears that they are paid, they come back: for a film, a pass.
// That brings the reel, so the one that had come already is gone.
TEST_F(ClaimsTest, WhatTheGameNeverHeardOfIsNotPaid) {
    using enum AdvertisementManager::AdvertisementType;
    constexpr int32_t Lemonade = 406;
    struct Price {
        // What is given up for it: one lemonade, one pass, or no pass at all for a film. Films
        // name the pass all the same, because that is what a lost one brings back.
        int32_t item, count;
        std::function<WebTask(const Callback<>& had)> pay;
    };
    std::vector<Price> prices{{Lemonade, 1, [](const auto& had) { return WebRequestAPI::Feeding(Lemonade, had); }}};
    for (const auto place : {FountainShow, Offline, Photosynthesis, TastingSpoon}) {
        const int32_t id = AdvertisementManager::AdvertisementID(place);
        prices.push_back({Pass, 1, [=](const auto& had) { return WebRequestAPI::AdvertisementPass(id, had); }});
        prices.push_back({Pass, 0, [=](const auto& had) { return WebRequestAPI::WatchingAdvertisement(id, had); }});
    }
    home.server.Order("give 8 50");
    home.server.Order("give 406 10");
    EndAndStart();
    for (const Price& price : prices)
        for (const Fate fate : Fates) {
            SCOPED_TRACE(fmt::format("price {}, fate {}", &price - prices.data(), static_cast<int>(fate)));
            const int64_t before = Has(price.item), reels = Has(Point);
            // A counter and not a flag, so that a callback that runs twice is noticed.
            int had = 0;
            Claim(fate, [&] { return price.pay([&] { ++had; }); });
            EXPECT_EQ(had, fate != Fate::TheGameDies);
            // A film that was never heard of leaves one pass more than before. A pass or a
            // lemonade comes back instead: with 5 before, 5 - 1 + 1 is 5 again, but it is 4 when
            // the callback ran.
            const int64_t after = before - price.count + (had ? 0 : 1);
            const int64_t reelsAfter = reels + (price.item == Pass && had ? 1 : 0);
            EXPECT_EQ(Has(price.item), after);
            EXPECT_EQ(Has(Point), reelsAfter);
            // Another start and refresh would pay the compensation again if the server hadn't
            // noted that it was given.
            EndAndStart();
            Await(WebRequestAPI::RefreshServices({}));
            EXPECT_EQ(Has(price.item), after) << "nor a second time";
            EXPECT_EQ(Has(Point), reelsAfter);
        }
}

// It dies again on its way to the island.
TEST_F(ClaimsTest, WhatWasPaidForNothingComesBackHoweverLongItTakes) {
    home.server.Order("give 8 3");
    EndAndStart();
    const int64_t passes = Has(Pass);
    // The pass is spent at the server, but the game ends without hearing of it.
    home.server.Order("drop");
    WebRequestAPI::AdvertisementPass(1, {});
    Frames(2);
    for (int death = 0; death < 3; ++death) EndAndStart();
    EXPECT_EQ(UserData::UserInventory->GetCount(Pass), passes - 1);
    // This refresh brings the pass back, but its reply is lost as well, so the next one has to
    // give it without giving it twice.
    home.server.Order("drop");
    WebRequestAPI::RefreshServices({});
    Frames(2);
    EndAndStart();
    Await(WebRequestAPI::RefreshServices({}));
    EXPECT_EQ(Has(Pass), passes);
}

// The server was asked before midnight, and its reply comes after it.
TEST_F(ClaimsTest, YesterdaysEventsArentThoseOfToday) {
    // From nine in the morning this leads to half a second before midnight.
    home.clock.Advance(15 * 3600 - 0.5);
    Await(WebRequestAPI::RefreshServices({}));
    home.server.Order("drop");
    // The lost reply costs more than that half second, as the request has to be repeated.
    Await(WebRequestAPI::RefreshServices({}));
    EXPECT_EQ(Now().Hour(), 0);
    // LastRefresh keeps the day on which the game asked. Had it taken the time of the reply,
    // yesterday's events would pass for today's.
    EXPECT_TRUE(UserData::DailyContentsResetCheck(GameEvent::LastRefresh));
}

// In New York, where it is four in the morning.
TEST_F(ClaimsTest, ADayBeginsAtMidnightWhereTheServerRuns) {
    const int32_t untilMidnight = UserData::DailyContentsResetTotalSeconds();
    home.server.Order("zone -300");
    EndAndStart();
    EXPECT_NEAR(UserData::DailyContentsResetTotalSeconds(), untilMidnight, 60) << "this day has begun already";
    home.clock.Advance(DateTime::SecondsPerDay);
    EndAndStart();
    // The next day at nine, midnight in the new zone is 20 hours off and not 15, because it falls
    // at five by this clock.
    EXPECT_NEAR(UserData::DailyContentsResetTotalSeconds(), untilMidnight + 5 * 3600, 60);
    Await(WebRequestAPI::RefreshServices({}));
    // At nine, five o'clock has passed, so this is the beginning of the day that is running there,
    // and the breakfast letter comes seven hours later.
    const DateTime midnight = Now().Midnight().AddHours(5);
    EXPECT_EQ(MailBox::GetMail(Breakfast)->m_sent, midnight.AddHours(7));
    // First a minute before the next local midnight, then, 120 seconds on, a minute after it. The
    // time of the first refresh is copied, since the second overwrites LastRefresh.
    home.clock.Advance(midnight.AddDays(1).SecondsSince(Now()) - 60);
    Await(WebRequestAPI::RefreshServices({}));
    const DateTime refreshed = GameEvent::LastRefresh;
    EXPECT_FALSE(UserData::DailyContentsResetCheck(refreshed));
    home.clock.Advance(120);
    Await(WebRequestAPI::RefreshServices({}));
    EXPECT_TRUE(UserData::DailyContentsResetCheck(refreshed));
}

// The device has lived in another year for a while.
TEST_F(ClaimsTest, NothingOnTheDeviceWaitsForAClockThatWasAhead) {
    constexpr double Year = 365.0 * DateTime::SecondsPerDay;
    home.clock.Advance(Year);
    EndAndStart();
    // The longest of these waits is 20 minutes, so on the right clock none may lie beyond the hour
    // that is checked below.
    UserData::UserPlayGift->Add(PlayGiftData::Create(0, 1, Now().AddSeconds(1200)));
    UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(120);
    UserData::UserQuest->m_foodQuests->m_nextUpdateTime = Now().AddSeconds(300);
    UserData::UserDuration->m_groupPhotosynthesis = Now();
    // A function, because the restart loads the characters anew and a reference from before it
    // wouldn't hold.
    const auto friendSince = []() -> DateTime& { return (*UserData::UserCharacter->GetAll().begin()).m_connectedTime; };
    friendSince() = Now();
    UserPrefs::Save();
    home.clock.Advance(-Year);
    DieAndStart();

    const DateTime soon = Now().AddHours(1);
    EXPECT_LT(UserData::UserPlayGift->Get(0)->m_nextSpawnTime, soon);
    EXPECT_LT(UserData::UserQuest->m_nextCameraQuest, soon);
    EXPECT_LT(UserData::UserQuest->m_foodQuests->m_nextUpdateTime, soon);
    EXPECT_LT(UserData::UserDuration->m_groupPhotosynthesis, soon);
    EXPECT_LT(friendSince(), soon);

    UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(120);
    // The quest was 120 seconds away and is now 3720. The game runs on, so it is the health check
    // and not a start that has to put this right.
    home.clock.Advance(-3600);
    Await(WebRequestAPI::HealthCheck({}));
    EXPECT_TRUE(UserData::UserQuest->IsCameraQuestDue()) << "set back while somebody plays";
}

// The game's clock is right until it asks, and the server has been set back since.
TEST_F(ClaimsTest, AClockThatIsSetBackByAFewSecondsRefusesNothing) {
    constexpr int32_t Pip = 1001, Robins = 9, CousinRosy = 6003, WardrobeBox = 200001;
    for (const char* order : {"facility 3 1", "facility 9 1", "give 6003 1"}) home.server.Order(order);
    EndAndStart();
    UserData::UserInventory->Set(Heart, 1'000'000);
    const auto nest = [] { return WebRequestAPI::NestRewardGet(Robins, {}); };
    const auto gift = [] { return WebRequestAPI::SpecialRewardGet(CousinRosy, {}); };
    const auto box = [] { return WebRequestAPI::Purchase(WardrobeBox, PurchasePaymentType::Advertisement, {}); };
    const auto growth = [] { return WebRequestAPI::GrowthUp(AnyChild(), false, {}); };
    const auto letter = [] { return WebRequestAPI::GetRewardedMail(GoodNight, None); };
    Await(nest());
    Await(gift());
    Await(box());
    Await(WebRequestAPI::CreateChild(Pip, "Momo", {}));
    const DateTime before = Now();
    // Sorted by when they fall due, from ten past nine to midnight, as the clock walks on from one
    // to the next.
    const struct {
        const char* what;
        DateTime due;
        std::function<WebTask()> ask;
    } cases[] = {{"a child", before.AddSeconds(600), growth},
                 {"a visitor's present", before.AddHours(4), gift},
                 {"a box", before.AddHours(8), box},
                 {"a letter", before.Midnight().AddHours(18), letter},
                 {"a nest", before.Midnight().AddDays(1), nest}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // With the child due at 9:10:00, the game hears 9:10:10 and the server is then set back to
        // 9:09:40. The game asks, believing the time has come, and the server must not refuse for
        // the missing 20 seconds.
        home.clock.Advance(each.due.SecondsSince(Now()) + 10);
        Await(WebRequestAPI::HealthCheck({}));
        home.clock.Advance(-30);
        Await(each.ask());
        Await(WebRequestAPI::HealthCheck({}));
        EXPECT_LT(Now(), each.due) << "and now the game's is, too";
    }
    // The nest was paid for the coming day at about 23:59:40. Neither now nor at 00:00:40 may it
    // look ready again, or that day would pay twice.
    EXPECT_FALSE(UserData::DailyContentsResetCheck(UserData::UserNestReward->Get(Robins)->m_lastRewardDate));
    home.clock.Advance(60);
    Await(WebRequestAPI::HealthCheck({}));
    EXPECT_FALSE(UserData::DailyContentsResetCheck(UserData::UserNestReward->Get(Robins)->m_lastRewardDate)) << "twice";
}

TEST_F(ServerTest, OpensLettersInTheirHoursAndOnceADay) {
    // The hours add up from case to case, so a case can't be moved or left out alone: 9:00, 11:30,
    // 18:30, 0:30, 1:30, 14:30, 18:30 and 13:30.
    const struct {
        double passes;  // before, in hours; it begins at nine
        int32_t mail;
        int type;
        const char* refusal;
    } requests[] = {
        {0, Breakfast, 1, "no more in this"},
        {0, Breakfast, 0, ""},
        {0, Breakfast, 0, "opened today"},
        {0, Lunch, 0, "no such letter now"},
        {0, 77, 0, "no such letter now"},
        {2.5, Lunch, 3, "can't be opened like that"},
        {0, GoodNight, 0, "no such letter now"},
        {7, Lunch, 1, ""},      // half past six: the film took long
        {6, GoodNight, 0, ""},  // half past midnight
        {1, GoodNight, 0, "no such letter now"},
        {13, Breakfast, 0, "no such letter now"},
        {4, GoodNight, 0, ""},  // that of the new day
        {0, GoodNight, 0, "opened today"},
        {19, Breakfast, 0, ""},  // half past one
    };
    for (const auto& each : requests) {
        SCOPED_TRACE(fmt::format("case {}", &each - requests));
        home.clock.Advance(each.passes * 3600);
        WebRequest::GetRewardedMail request;
        WebRequest::Address(request, game.userID, each.mail, each.type);
        const std::string refusal = game.Send(request).errorMessage;
        EXPECT_THAT(refusal, HasSubstr(each.refusal));
        // Any text contains the empty string, so HasSubstr proves nothing where no refusal is
        // expected; this line does.
        EXPECT_EQ(refusal.empty(), !*each.refusal) << refusal;
    }
}

TEST_F(ClaimsTest, TheSeasonPaysAndDealsOnce) {
    constexpr int32_t Sunbeam = 32;
    for (const Fate fate : Fates) {
        SCOPED_TRACE(fmt::format("fate {}", static_cast<int>(fate)));
        // Quests and the count of new deals belong to a day, so each fate gets one of its own.
        home.clock.Advance(DateTime::SecondsPerDay);
        Await(WebRequestAPI::RefreshServices({}));
        home.server.Order("give Sunbeam 20");
        home.server.Order("give Moonstone 50");
        home.server.Order("quests reached");
        EndAndStart();
        Await(WebRequestAPI::RefreshServices({}));
        const int32_t quest = (*GameEvent::UserEventSeasonPass->m_doing->GetAll().begin()).Key;
        const int32_t reward = TableDataManager::GetData<DSSeasonpass_Questlist>(quest)->RewardItemCount;
        const int64_t points = Has(Sunbeam), stones = Has(Stone);
        Claim(fate, [=] { return WebRequestAPI::CompleteSeasonPassQuest(quest, {}, {}); });
        EXPECT_EQ(Has(Sunbeam), points + reward);
        EXPECT_TRUE(GameEvent::UserEventSeasonPass->m_doing->Get(quest)->IsCompleted());

        // New quests take the place of the old ones, the paid one included, so its key leads
        // nowhere afterwards.
        Claim(fate, [] { return WebRequestAPI::RefreshSeasonPassQuest({}); });
        EXPECT_EQ(Has(Stone), stones - 10);
        EXPECT_EQ(GameEvent::UserEventSeasonPass->m_refreshCount, 1);
        EXPECT_FALSE(GameEvent::UserEventSeasonPass->m_doing->Get(quest));

        // Levels are had in order, so the next one is one more than the number of those in the
        // progress: after two it is 3.
        const int32_t level = 1 + static_cast<int32_t>(GameEvent::UserEventSeasonPass->m_progress.size());
        const auto* step = TableDataManager::GetData<DSSeasonpass_Setting>(level);
        const DSPackage_Setting& present = RowsOf<DSPackage_Setting>(step->Free)[0];
        const int64_t before = Has(present.ItemID);
        Claim(fate, [=] { return WebRequestAPI::SeasonPassRewardGet(level, false, {}); });
        EXPECT_EQ(Has(present.ItemID), before + std::stoll(present.Count));
        EXPECT_TRUE(GameEvent::UserEventSeasonPass->m_progress.back().m_free);
    }
}

// Only the game knows that it was reached, whether it was open at midnight or not.
TEST_F(ClaimsTest, WhatWasReachedYesterdayIsPaidOnce) {
    constexpr int32_t Sunbeam = 32;
    for (const bool isOpen : {true, false})
        for (const Fate fate : Fates) {
            SCOPED_TRACE(fmt::format("open {}, fate {}", isOpen, static_cast<int>(fate)));
            Await(WebRequestAPI::RefreshServices({}));
            // This also tells how far the loop is: 0 before the first quest, -1 once that is paid,
            // and then the second quest's reward, after which the others are left alone.
            int32_t reward = 0;
            for (SeasonPassQuestData& quest : GameEvent::UserEventSeasonPass->m_doing->GetAll()) {
                if (reward == 0) {  // one is paid already, one is reached, and one isn't
                    quest.m_count = quest.Data->Value;
                    Await(WebRequestAPI::CompleteSeasonPassQuest(quest.Key, {}, {}));
                    reward = -1;
                } else if (reward < 0) {
                    quest.m_count = quest.Data->Value;
                    reward = quest.Data->RewardItemCount;
                }
            }
            const int64_t points = Has(Sunbeam);
            home.clock.Advance(DateTime::SecondsPerDay);
            if (!isOpen) EndAndStart();
            // The refresh itself is the claim: it has to tell the server what was reached, since
            // nobody asks for that quest.
            Claim(fate, [] { return WebRequestAPI::RefreshServices({}); });
            EXPECT_EQ(Has(Sunbeam), points + reward);
            for (const SeasonPassQuestData& quest : GameEvent::UserEventSeasonPass->m_doing->GetAll())
                EXPECT_FALSE(quest.IsCompleted() || quest.IsComplete());
        }
}

// Also what was done on its last day. A game that is still open after that goes on paying for it.
TEST_F(ClaimsTest, WhatWasReachedForTheLastSeasonComesInItsLetterOnce) {
    constexpr int32_t Sunbeam = 32;
    // The letters stay in the box unopened, so the presents of all six rounds add up here as they
    // do there.
    std::map<int32_t, int64_t> expected;
    const auto add = [](auto& presents, int32_t item, const std::string& count) {
        presents[item] += std::stoll(count);
    };
    const auto inLetters = [&] {
        std::map<int32_t, int64_t> presents;
        for (const auto& letter : MailBox::GetMails())
            if (letter->GetText(Language::ENG) == "Last season's presents")
                for (const auto& item : letter->m_items) add(presents, item.itemID, item.count);
        return presents;
    };
    for (const bool isOpen : {true, false})
        for (const Fate fate : Fates) {
            SCOPED_TRACE(fmt::format("open {}, fate {}", isOpen, static_cast<int>(fate)));
            // From the first day of a season to its last; the day added below begins the next one.
            home.clock.Advance(27 * DateTime::SecondsPerDay);
            Await(WebRequestAPI::RefreshServices({}));
            int32_t points = 0, last = 0;
            for (SeasonPassQuestData& quest : GameEvent::UserEventSeasonPass->m_doing->GetAll()) {
                quest.m_count = quest.Data->Value;
                points += quest.Data->RewardItemCount;
                last = quest.Key;
            }
            if (!isOpen) EndAndStart();
            home.clock.Advance(DateTime::SecondsPerDay);
            // The open game goes over into the new season and then still asks for a quest of the
            // old one. That has to complete without an error and without changing what the letter
            // brings.
            if (isOpen) {
                Await(WebRequestAPI::RefreshServices({}));
                Await(WebRequestAPI::CompleteSeasonPassQuest(last, {}, {}));
            }
            EndAndStart();
            Claim(fate, [] { return WebRequestAPI::RefreshServices({}); });
            EXPECT_EQ(Has(Sunbeam), 0);
            // The letter is worked out again from the table: each level that these points reach
            // gives its free package, as nobody here has bought the pass.
            for (const DSSeasonpass_Setting& level : TableDataManager::TableOf<DSSeasonpass_Setting>())
                if (SeasonProgress::Of(points).IsReached(level.Key()))
                    for (const DSPackage_Setting& item : RowsOf<DSPackage_Setting>(level.Free))
                        add(expected, item.ItemID, item.Count);
            EXPECT_EQ(inLetters(), expected);
        }
}

TEST_F(ClaimsTest, WhatIsDoneForTheSeasonBeforeTheReplyCounts) {
    Await(WebRequestAPI::RefreshServices({}));
    home.server.Order("drop");
    const WebTask task = WebRequestAPI::RefreshServices({});
    Frames(2);
    SeasonPassQuestData& quest = *GameEvent::UserEventSeasonPass->m_doing->GetAll().begin();
    // The key is kept because the reply may put another object in the quest's place.
    const int32_t key = quest.Key;
    quest.Increse(1);
    Await(task);
    EXPECT_EQ(GameEvent::UserEventSeasonPass->m_doing->Get(key)->m_count, 1);
}

TEST_F(ServerTest, WelcomesEverybodyAndWritesEachMonday) {
    const auto letters = [&] { return game.Send(game.Make<WebRequest::Services>()).userMailBox; };
    const auto open = [&](const std::string& id, int type) {
        WebRequest::MailBox request;
        WebRequest::Address(request, game.userID, id, type);
        return game.Send(request).errorMessage;
    };
    const auto welcome = letters();  // on a Monday
    ASSERT_THAT(welcome, SizeIs(1));
    EXPECT_THAT(welcome[0].title, HasSubstr("\"ger\":\"Willkommen"));
    EXPECT_THAT(open(welcome[0].id, 1), HasSubstr("no more in this"));
    // Sunday at nine in the evening, and further down Monday at half past nine.
    home.clock.Advance(6.5 * DateTime::SecondsPerDay);
    EXPECT_THAT(letters(), SizeIs(1)) << "on Sunday";
    home.clock.Advance(0.5 * DateTime::SecondsPerDay + 1800);
    ASSERT_THAT(letters(), SizeIs(2)) << "within the hour of grace";
    const std::string monday = letters()[1].id;
    EXPECT_EQ(open(welcome[0].id, 0), "");
    EXPECT_THAT(open(welcome[0].id, 0), HasSubstr("no such letter"));
    EXPECT_EQ(open(monday, 1), "");
    EXPECT_THAT(letters(), SizeIs(0));
    home.clock.Advance(7 * DateTime::SecondsPerDay);
    const auto next = letters();
    ASSERT_THAT(next, SizeIs(1));
    home.clock.Advance(7 * DateTime::SecondsPerDay);
    EXPECT_THAT(open(next[0].id, 0), HasSubstr("no such letter")) << "its week is over";
}

TEST_F(ServerTest, PaysAchievementsThatAreReachedUpToTheLastLevel) {
    const auto complete = [&](int32_t id, int32_t count) {
        auto request = game.Make<WebRequest::CompleteAchievements>();
        request.achievementsID = id;
        request.achievements = {{id, 1, count}};
        return game.Send(request).errorMessage;
    };
    EXPECT_THAT(complete(99, 5), HasSubstr("no such achievement"));
    EXPECT_THAT(complete(Feeding, 0), HasSubstr("isn't achieved yet"));
    TableDataManager::Instance().Load();
    const auto levels = RowsOf<DSWhale_Achievementslist>("feeding");
    const int32_t all = levels.back().Value;
    // The same request is sent for every level, so it is the server that has to know which one
    // comes next. When all are paid, it refuses.
    for (const DSWhale_Achievementslist& level : levels) EXPECT_EQ(complete(Feeding, all), "") << level.Level;
    EXPECT_THAT(complete(Feeding, all), HasSubstr("All of this"));
}
}  // namespace
