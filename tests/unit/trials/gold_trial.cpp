// What is spent stays spent, and what was given is there, however the game ends.
#include "../server/device_test.h"
#include "../trial.h"

#include <thread>

#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "common/wire/facility_operations.h"
#include "economy/facilities_logic.h"
#include "economy/facility_requests.h"
#include "economy/quest_requests.h"
#include "player/account_requests.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/quest_container.h"

namespace {
// Gold is an item and the other two are facilities, so the equal numbers don't clash.
constexpr int32_t Gold = 2, FishingHole = 2, Hatchery = 3;

// Plays a device against a server of its own and compares the gold after a new start with what was
// earned and spent. A start has to bring together the save file, the requests whose fate the
// device doesn't know, and the server's state. EndAndStart() keeps what was not yet saved, while
// DieAndStart() goes on from the disk alone, or from an earlier state of it that is handed over.
class GoldTrial : public DeviceTest {
protected:
    void SetUp() override {
        DeviceTest::SetUp();
        // Device and server agree on 10'000 before each test; the numbers below are counted from
        // there.
        SetGold(10'000);
        ASSERT_TRUE(Sync());
    }

    // What building takes from the purse in the end: the price less the gold among the gifts that
    // come with it.
    static BigInt HatcheryPrice() {  // without its gift
        const auto& row = *TableDataManager::GetData<DSFacilities>(Hatchery);
        BigInt price = BigInt::FromText(row.InitRequiredValue);
        for (const DSPackage_Setting& gift : RowsOf<DSPackage_Setting>(row.InitRewardPackageID))
            if (gift.ItemID == Gold) price -= BigInt::FromText(gift.Count);
        return price;
    }
    static int32_t QuestReward() { return TableDataManager::GetData<DSWhale_Questlist>(1)->RewardItemCount; }
    static BigInt GoldNow() { return UserData::UserInventory->Gold(); }
    static void SetGold(const BigInt& count) { UserData::UserInventory->Set(Gold, count); }
    static void Earn(int32_t count) { UserData::UserInventory->Increase(Gold, count, false); }
    // A failed ASSERT_TRUE leaves only this function, and the test goes on.
    static void Spend(int32_t count) { ASSERT_TRUE(UserData::UserInventory->Decrease(Gold, count)); }
    // True if the reply came within two frames. Tests that need the server to know the present
    // count have to assert it.
    static bool Sync() {
        const WebTask task = WebRequestAPI::SyncUserData([] {});
        Frames(2);
        return task.IsCompleted();
    }
    // The first one brings gold.
    static WebTask FinishQuest(int32_t id = 1, Callback<> finished = {}) {
        QuestData* quest = UserData::UserQuest->Get(id);
        // Fills the quest's count up to its goal before it is reported as complete.
        quest->Count = quest->Data->Value;
        // The last argument runs while the reply is being applied; tests use it to look at the
        // disk or to throw at that moment.
        return WebRequestAPI::CompleteQuest(id, [] {}, finished);
    }
    static WebTask BuildHatchery() {
        UserData::UserFacilities->Get(FishingHole)->Level = 5;
        return WebRequestAPI::CreateFacilities(Hatchery);
    }
};

TEST_F(GoldTrial, SpentGoldStaysSpent) {
    Spend(9'000);
    EndAndStart();
    // Nobody asked for a save or told the server, which still knows 10'000. Taking its count would
    // bring the spent gold back.
    EXPECT_EQ(GoldNow(), 1'000);
    Earn(50);
    EndAndStart();
    // The second start finds nothing new and must not add the 50 again.
    EndAndStart();
    EXPECT_EQ(GoldNow(), 1'050);
    ASSERT_TRUE(Sync());
    Spend(1'050);
    EndAndStart();
    EXPECT_EQ(GoldNow(), 0);
}

TEST_F(GoldTrial, AGiftIsThereOnceWheneverTheGameDies) {
    Spend(9'000);
    const auto dieWithoutReply = [&] {
        // After "drop" the server has done what was asked, but its reply is lost. The device has
        // to learn of the gift at the next start.
        home.server.Order("drop");
        FinishQuest();
        Frames(2);
        Earn(30);
        Spend(130);
        EndAndStart();
    };
    dieWithoutReply();
    // 1'000 + 30 - 130 makes 900, and the gift comes on top once.
    EXPECT_EQ(GoldNow(), 900 + QuestReward());
    EndAndStart();
    EXPECT_EQ(GoldNow(), 900 + QuestReward()) << "not again";
}

TEST_F(GoldTrial, AGiftIsThereOnceWhenTheGameDiesWhileItIsApplied) {
    Spend(9'000);
    std::string before, during;
    FinishQuest(1, [&] {
        before = Disk();
        WebRequestAPI::SyncUserData([] {});  // which saves first
        during = Disk();
    });
    Frames(2);
    // Makes sure that the callback ran and the save in the middle was really taken.
    ASSERT_FALSE(during.empty());
    const std::string after = Disk();
    // From the newest state of the disk to the oldest. The server has given the reward in each
    // case, so the start must add it where the disk lacks it and leave it alone where it is there.
    for (const std::string& disk : {after, during, before}) {
        DieAndStart(disk);
        EXPECT_EQ(GoldNow(), 1'000 + QuestReward());
    }
}

// The reply to the second of three got lost, and the game dies before it has asked again.
TEST_F(GoldTrial, AGiftOutlivesEverythingThatIsAskedMeanwhile) {
    Spend(9'000);
    const std::string key = std::exchange(Server().SecretKey, {});  // another request is using it
    home.server.Order("drop");
    FinishQuest();
    Frames(2);
    Server().SecretKey = key;
    int spent = 0;
    // Six exchanges after the lost one, each with 10 spent. They must not push the unanswered
    // quest out of what the device remembers; 940 and the reward are left.
    for (int i = 0; i < 6; ++i) {
        Spend(10);
        spent += 10;
        ASSERT_TRUE(Sync());
    }
    const std::string before = Disk();
    EndAndStart();
    EXPECT_EQ(GoldNow(), 1'000 - spent + QuestReward());
    // Back to the disk from before the first start, as if the game had died again at once. The
    // server has already answered one start, and must still let the gift be found.
    DieAndStart(before);
    EXPECT_EQ(GoldNow(), 1'000 - spent + QuestReward()) << "though the first start saved nothing";
    ASSERT_TRUE(Sync());
    EndAndStart();
    EXPECT_EQ(GoldNow(), 1'000 - spent + QuestReward()) << "not again";
}

// What it brings may be there already: the next start brings the whole of it, once.
TEST_F(GoldTrial, AGiftIsThereOnceWhenApplyingItFails) {
    Spend(9'000);
    FinishQuest(1, [] { throw std::runtime_error("no such screen"); });
    Frames(2);
    EndAndStart();
    EXPECT_EQ(GoldNow(), 1'000 + QuestReward());
}

TEST_F(GoldTrial, AGiftOutlivesManyRequestsWithoutAKey) {
    Spend(9'000);
    FinishQuest();
    // No frame passes in this loop, so the requests pile up behind the quest before any reply is
    // handled. The disk is read in that state.
    for (int i = 0; i < 6; ++i) {
        Spend(10);
        WebRequestAPI::SyncUserData([] {});
    }
    const std::string before = Disk();
    Frames(2);
    DieAndStart(before);
    EXPECT_EQ(GoldNow(), 940 + QuestReward());
}

TEST_F(GoldTrial, WhatNeverReachedTheServerIsNotPaid) {
    // "result 7" is a refusal: the server does nothing. The device has paid already when it asks,
    // so the price must come back at the next start.
    home.server.Order("result 7 \"Not today.\"");
    Spend(1'000);
    BuildHatchery();
    EXPECT_EQ(GoldNow(), 9'000 - HatcheryPrice());
    Frames(2);
    EndAndStart();
    EXPECT_FALSE(UserData::UserFacilities->Get(Hatchery));
    EXPECT_EQ(GoldNow(), 9'000);

    // The same loss of a reply as seen from the device, but this time the server did build: the
    // hatchery stays, and so does its price.
    home.server.Order("drop");
    BuildHatchery();
    Frames(2);
    EndAndStart();
    EXPECT_TRUE(UserData::UserFacilities->Get(Hatchery));
    EXPECT_EQ(GoldNow(), 9'000 - HatcheryPrice());
}

// A second sign-in may follow the first before anything is saved, and the state of the first plays on.
TEST_F(GoldTrial, WhatWasGivenBackIsNotGivenBackAgain) {
    home.server.Order("result 7 \"Not today.\"");
    BuildHatchery();
    Frames(2);
    EndAndStart();
    // Signs in again within the same life. Were the refund worked out from the old record once
    // more, the price would come back twice.
    WebRequestAPI::AuthenticationKit("app", "key", "secret", "device", 7, [](bool) {});
    Frames(2);
    EndAndStart();
    EXPECT_EQ(GoldNow(), 10'000);
}

// The second request has no key, and its snapshot doesn't hold the gift of the first. They come in any order.
TEST_F(GoldTrial, AGiftOutlivesASnapshotThatWasTakenBeforeItCame) {
    Spend(9'000);
    FinishQuest();
    Spend(100);
    WebRequestAPI::SyncUserData([] {});
    const std::string before = Disk();
    Frames(2);
    EXPECT_EQ(GoldNow(), 900 + QuestReward());
    // One disk from after both replies and one from before either. Both must lead to the same
    // count, 1'000 - 100 and the reward.
    for (const std::string& disk : {Disk(), before}) {
        DieAndStart(disk);
        EXPECT_EQ(GoldNow(), 900 + QuestReward());
    }
}

// Meanwhile the game goes on, and asks for more and more.
TEST_F(GoldTrial, SpentGoldStaysSpentWhenTheServerIsLongAway) {
    home.server.Kill();
    Spend(9'000);
    BuildHatchery();
    for (int i = 0; i < 6; ++i) {
        WebRequestAPI::SyncUserData([] {});
        Earn(10);
    }
    Frames(2);
    // The server is back only after the requests have failed. It has heard neither of the 9'000
    // spent nor of the building: the first stays spent, the second is undone and refunded, and six
    // times 10 makes 1'060.
    home.server.Start();
    EndAndStart();
    EXPECT_FALSE(UserData::UserFacilities->Get(Hatchery));
    EXPECT_EQ(GoldNow(), 1'060);
}

TEST_F(GoldTrial, LevelsOfWhatNeverReachedTheServerAreNotPaid) {
    home.server.Kill();
    BuildHatchery();
    const BigInt built = GoldNow();
    // Levels are paid on the device. As the building is undone, their price must come back
    // together with that of the building.
    for (int i = 0; i < 5; ++i) EXPECT_TRUE(FacilitiesLogic::OnUpgradeFacilities(Hatchery));
    // Shows that the levels did cost something; otherwise the end would say nothing about them.
    EXPECT_LT(GoldNow(), built);
    Frames(2);
    home.server.Start();
    EndAndStart();
    EXPECT_FALSE(UserData::UserFacilities->Get(Hatchery));
    EXPECT_EQ(GoldNow(), 10'000);
}

TEST_F(GoldTrial, TheServersGiftsComeOnTopOfWhatWasEarned) {
    Spend(9'000);
    Earn(77);
    home.server.Order("give gold 500");
    EndAndStart();
    // 10'000 - 9'000 + 77 is the device's own count, and the 500 are added to it, not put in its
    // place.
    EXPECT_EQ(GoldNow(), 1'577);
}

TEST_F(GoldTrial, AnotherDeviceHasTheLastWord) {
    Spend(1'000);
    // The 9'000 are on this device's disk, and still have to give way to the 70 that the other one
    // reports later.
    UserPrefs::Save();
    home.clock.Advance(60);
    TestGame other(home.server.Address());
    other.SignIn();
    other.Account();
    auto sync = other.Make<WebRequest::SyncUserData>();
    sync.items = {{Gold, "70"}};
    ASSERT_EQ(other.Send(sync).errorMessage, "");
    DieAndStart();
    EXPECT_EQ(GoldNow(), 70);
}

// The disk was full: the server knows more than the save file.
TEST_F(GoldTrial, AnOldSaveBringsNothingBack) {
    for (const int requests : {1, 2, 3}) {
        // Once down and once up: a start that simply took the larger or the smaller count would
        // fail in one of the two.
        for (const int change : {-700, 500}) {
            UserPrefs::Save();
            const std::string old = Disk();
            UserData::UserInventory->Increase(Gold, change, false);
            for (int i = 0; i < requests; ++i) ASSERT_TRUE(Sync());
            const BigInt before = GoldNow();
            // The old file knows nothing of the change nor of the requests that carried it, so the
            // count has to come from the server.
            DieAndStart(old);
            EXPECT_EQ(GoldNow().ToString(), before.ToString()) << requests << " requests, " << change;
            EndAndStart();
            EXPECT_EQ(GoldNow().ToString(), before.ToString());
        }
    }
}

// The server's players were damaged, and its second copy knows less than the device.
TEST_F(GoldTrial, AnOlderCopyOfTheServerTakesNothing) {
    home.KeepCopy();
    const std::filesystem::path copy = home.Folder() / "players.copy.db", older = home.Folder() / "older";
    // Set aside while the copy knows 10'000. Each round puts it back, so the server falls ever
    // further behind the device.
    std::filesystem::copy_file(copy, older);
    for (const int requests : {0, 1, 3, 8}) {
        for (int i = 0; i < requests; ++i) {
            home.clock.Advance(1);
            Earn(100);
            ASSERT_TRUE(Sync());
        }
        // These 7 are saved but not sent. After the first round the count is 10'007, after the
        // second 10'114, and the start must not go back to the copy's 10'000.
        Earn(7);
        UserPrefs::Save();
        const BigInt before = GoldNow();
        home.server.Kill();
        home.Damage();
        std::filesystem::copy_file(older, copy, std::filesystem::copy_options::overwrite_existing);
        home.server.Start();
        DieAndStart();
        EXPECT_EQ(GoldNow(), before) << requests;
    }
}

// It doesn't know of a building, nor perhaps of the sign-in before it.
TEST_F(GoldTrial, WhatAnOlderCopyOfTheServerLacksIsNotPaid) {
    home.KeepCopy();
    const std::filesystem::path copy = home.Folder() / "players.copy.db", older = home.Folder() / "older";
    std::filesystem::copy_file(copy, older);
    // How many sign-ins come before the building, and whether the game returns by its title
    // instead of a new start.
    const std::pair<int, bool> ways[] = {{0, false}, {1, false}, {2, false}, {0, true}};
    for (const auto& [signIns, isByTitle] : ways) {
        for (int i = 0; i < signIns; ++i) EndAndStart();
        Earn(100);
        // Taken before the building, because its price and that of the level must both come back:
        // the restored server knows of neither.
        const BigInt before = GoldNow();
        BuildHatchery();
        Frames(2);
        EXPECT_TRUE(FacilitiesLogic::OnUpgradeFacilities(Hatchery));
        ASSERT_TRUE(Sync());
        EXPECT_LT(GoldNow(), before);
        UserPrefs::Save();
        home.server.Kill();
        home.Damage();
        std::filesystem::copy_file(older, copy, std::filesystem::copy_options::overwrite_existing);
        home.server.Start();
        if (isByTitle)
            Start();  // by the title, with the mark of the sign-in that the server has forgotten
        else
            DieAndStart();
        EXPECT_FALSE(UserData::UserFacilities->Get(Hatchery));
        EXPECT_EQ(GoldNow().ToString(), before.ToString()) << signIns << isByTitle;
    }
}

// As before there was such a section, and where it is of no use.
TEST_F(GoldTrial, TheLargerCountHoldsWhereNothingIsKnown) {
    for (const bool isDamaged : {true, false}) {
        // The first round leaves 10'005, so the second begins again from 10'000 on both sides.
        SetGold(10'000);
        ASSERT_TRUE(Sync());
        const auto start = [&](int32_t change) {
            UserData::UserInventory->Increase(Gold, change, false);
            UserPrefs::Save();
            // Comes after Save, which could otherwise write the section again, and before Flush,
            // which puts the change on the disk.
            if (isDamaged)
                UserPrefs::SavePref("MissedChanges", std::string("no record"), 1);
            else
                UserPrefs::DeleteKey("MissedChanges");
            UserPrefs::Flush();
            DieAndStart();
        };
        // The device says 1'000 and the server 10'000, so the server's count holds. In the next
        // start the device has 10'005 and wins.
        start(-9'000);
        EXPECT_EQ(GoldNow(), 10'000) << isDamaged;
        start(5);
        EXPECT_EQ(GoldNow(), 10'005) << isDamaged;
    }
}
}  // namespace

// Earning, spending and asking, until the game dies or is refused, again and again.
TRIAL(GoldTrial, KeepsTheBooksThroughEveryEnd) {
    // A life may end with the server killed; this brings it back before the next request.
    HttpClient::SetBeforeSending([this] { home.server.Start(); });  // as the game does
    for (int life = 0; life < 6; ++life) {
        // Each life starts its books from the count that the one before was checked against.
        BigInt expected = GoldNow();
        for (int i = luck.Between(1, 6); i > 0; --i) {
            const int32_t change = luck.Between(-300, 200);
            if (change > 0) Earn(change);
            if (change < 0) Spend(-change);
            expected += change;
            if (luck.OneIn(2)) UserPrefs::Save();
            if (luck.OneIn(3)) Sync();
        }
        // 0 ends with no mishap, 1 loses the reply, 2 refuses the quest, and 3 kills the server at
        // some moment while the request is under way.
        const uint64_t end = luck.Below(4);
        if (end == 1) home.server.Order("drop");
        if (end == 2) home.server.Order("result 7 \"Not today.\"");
        const auto quests = UserData::UserQuest->GetAll();
        const auto open = std::ranges::find(quests, false, &QuestData::m_completed);
        const int32_t id = (*open).Key;
        FinishQuest(id);
        // The wait is drawn here, on the test's own thread, even if it isn't used. Two threads
        // never share the luck that way, and the same seed gives the same order of draws.
        std::thread death([&, wait = std::chrono::microseconds(luck.Below(6000))] {
            if (end != 3) return;
            std::this_thread::sleep_for(wait);
            home.server.Kill();
        });
        Frames(luck.Between(1, 4));
        // Joined before the books go on, so the kill can't fall into the next start.
        death.join();
        if (luck.OneIn(3)) home.clock.Advance(luck.Between(-400, 400) * 86'400.0);  // somebody sets it
        const int32_t last = luck.Between(0, 100);
        Earn(last);
        expected += last;
        EndAndStart();
        Trials::Count("ends of the game with gold");
        const QuestData& quest = *UserData::UserQuest->Get(id);
        // Only after the start is it known whether the server accepted the quest. Completion and
        // reward must agree: a completed quest without its gold, or gold without completion, makes
        // the counts differ.
        if (quest.m_completed && quest.Data->RewardItemID == Gold) expected += quest.Data->RewardItemCount;
        ASSERT_EQ(GoldNow().ToString(), expected.ToString()) << "life " << life << ", end " << end;
    }
}
