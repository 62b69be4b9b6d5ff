/*
 * Checks how a player is put together from the server's account and the device's save file, and
 * what goes back to each. UserData::Init merges the two, UserPrefs holds the sections of the save
 * file, and FillSnapshot gathers what the server is told. Calling Init again stands for a new
 * start of the game. The tests end the game in several ways, up to killing a process in the middle
 * of a save, and then look at what is left. Unlike the other player tests, they load the game's
 * own tables.
 */
#include "player/user_data.h"

#include <csignal>

#include <sys/mman.h>
#include <sys/wait.h>

#include "../engine/world_test.h"
#include "common/wire/sync_data.h"
#include "common/wire/user_account.h"
#include "data/user_prefs.h"
#include "engine/files.h"
#include "engine/random.h"
#include "net/app_settings.h"
#include "net/server_sync_time.h"
#include "player/blow_hole_interaction_reward_contoller.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "player/quest_container.h"
#include "player/sync_snapshot.h"
#include "player/user_duration.h"
#include "player/user_mood.h"
#include "player/user_population.h"

namespace {
constexpr int32_t Gold = 2, Stone = 3, Mood = 2, Hat = 2012001;

class UserDataTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        TableDataManager::Instance().Load();
        At("2026-03-05T10:00:00Z");
        m_account.uid = "whale/1";
        m_account.completedTutorial = true;
        m_account.regDate = m_account.lastSyncDate = "2026-03-05T10:00:00+00:00";
        m_account.userInventory = {{Gold, "100"}, {Stone, "7"}};
    }
    // ASSERT_TRUE returns from the function on failure and so needs one that returns void.
    static void At(std::string_view time) {
        DateTime date;
        ASSERT_TRUE(DateTime::Parse(time, date));
        ServerSyncTime::Instance().Set(date);
    }

    WebResponse::UserAccount m_account;
};

TEST_F(UserDataTest, WhatTheDeviceMadeComesBackAndTheRestIsTheServers) {
    UserData::Init(m_account);
    // Both are raised by 50 on the device, but only the gold is kept: it comes back as 150, the
    // stones as the account's 7.
    UserData::UserInventory->Increase(Gold, 50, false);
    UserData::UserInventory->Increase(Stone, 50, false);
    UserData::SelectedMoodID = Mood;
    UserData::UserDuration->m_fountain = DateTime::FromDate(2026, 3, 5, 9);
    // The result is dropped: what counts is that the instance exists before the focus is lost, the
    // moment at which the player is saved.
    AppSettings::Instance();
    World::Focus(false);  // whoever ends the game from here on needn't ask

    UserData::Init(m_account);
    EXPECT_EQ(UserData::UserInventory->Gold(), 150);
    EXPECT_EQ(UserData::UserInventory->Stone(), 7) << "the server alone gives stones";
    EXPECT_EQ(UserData::SelectedMoodID, Mood);
    EXPECT_EQ(UserData::UserDuration->m_fountain, DateTime::FromDate(2026, 3, 5, 9));

    // With an unfinished tutorial the account alone counts, so the 50 gold from the save file are
    // gone.
    m_account.completedTutorial = false;
    UserData::Init(m_account);
    EXPECT_EQ(UserData::UserInventory->Gold(), 100) << "before the end of the tutorial nothing is kept";
    EXPECT_TRUE(UserData::UserInventory->IsNew(Gold));
}

TEST_F(UserDataTest, WhatWasPaidIsSavedWithWhatItBrought) {
    UserData::Init(m_account);
    AppSettings::Instance();
    Frames(1);
    OfflineManager::Instance().AccumulatedTime = 60;
    OfflineManager::Instance().GetRewards(false);
    const BigInt hearts = UserData::UserInventory->Heart();
    EXPECT_GT(hearts, 0);
    // The reward has to reach the disk by the end of this frame, as nothing below asks for a save.
    Frames(1);
    // The process ends without a word: what stands on the disk is all that is left.
    const std::string file = "player/" + UserData::Tag + "/player.dat";
    const std::string saved = *Files::ReadPrivate(file);
    // Drops the saved state and then puts the bytes read before back in place, so that Init sees
    // only what stood on the disk. The file has to be read first.
    UserPrefs::DeletePrefs();
    Files::WritePrivate(file, saved);
    UserData::Init(m_account);
    EXPECT_EQ(UserData::UserInventory->Heart(), hearts);
    // Hearts and spent seconds must be saved together. If the seconds were still there, the same
    // reward could be paid twice.
    EXPECT_EQ(OfflineManager::Instance().AccumulatedTime, 0);
}

TEST_F(UserDataTest, HalfAPlayerIsNeitherSavedNorSent) {
    UserData::Init(m_account);
    UserData::UserInventory->Increase(Gold, 50, false);
    UserPrefs::Save();
    // With Collect emptied, the living player's number can't take the place of the unreadable text
    // set next.
    UserPrefs::Collect = {};
    UserPrefs::SetString("CurrentBlowHoleInteractionRewardCount", "many");
    AppSettings::Instance();
    // The text is no number, so Init stops halfway. From here on the player in memory is
    // incomplete and must reach neither the server nor the disk.
    EXPECT_ANY_THROW(UserData::Init(m_account));
    WebRequest::SyncData request;
    EXPECT_ANY_THROW(FillSnapshot(request));
    // If quitting saved the half player, the 150 gold from the earlier save would be lost. Once
    // the number is repaired below, they must still be there.
    World::Quit();

    UserPrefs::SetInt("CurrentBlowHoleInteractionRewardCount", 0);
    UserData::Init(m_account);
    EXPECT_EQ(UserData::UserInventory->Gold(), 150);
}

// The process ends at random points of one save after another. Each save leaves its number in several sections, so that
// a mixture of two would show.
TEST_F(UserDataTest, ASaveThatIsCutShortLeavesTheOldStateOrTheNew) {
    // Memory shared across fork: the parent can still read how far the child came after killing
    // it.
    void* const shared = mmap(nullptr, sizeof(int32_t), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    // Volatile, because another process changes the value and each read has to go to memory.
    auto& finished = *static_cast<volatile int32_t*>(shared);
    // Save number 5 leaves 105 gold, a time of 5 seconds and a count of 5. The number counts as
    // finished only after Flush, so a process killed in between leaves the disk one ahead of it.
    const auto save = [&finished](int32_t number) {
        UserData::UserInventory->Set(Gold, 100 + number);
        UserData::UserDuration->m_fountain = DateTime::FromUnixSeconds(number);
        UserData::CurrentBlowHoleInteractionRewardCount = number;
        UserData::Save();
        UserPrefs::Flush();
        finished = number;
    };
    UserData::Init(m_account);
    // The first round needs a complete save to fall back on, even if its child is killed before it
    // has written anything.
    save(1);
    for (int round = 0; round < 200; ++round) {
        const pid_t player = fork();
        // The child saves without end and never leaves this loop. Only the signal stops it, so it
        // can't run on into the checks below.
        if (player == 0)
            while (true) save(finished + 1);
        usleep(static_cast<useconds_t>(Random::Between(0, 10'000)));
        // SIGKILL can't be caught, so the child has no chance to tidy up or finish a write.
        // Waiting for it makes sure that it has ended before the file is read.
        kill(player, SIGKILL);
        waitpid(player, nullptr, 0);

        // The parent's own memory knows nothing of the child's saves, so each section is read
        // afresh from the disk.
        UserPrefs::Init(UserData::Tag);
        UserData::UserInventory->Load(0, m_account.userInventory);
        UserData::UserDuration->Load();
        const int32_t found = UserPrefs::GetInt("CurrentBlowHoleInteractionRewardCount", 0);
        // If 7 was the last finished save, the disk may hold 7 or 8. The sections below must then
        // agree on the same number.
        ASSERT_TRUE(found == finished || found == finished + 1) << found << " after " << finished;
        ASSERT_EQ(UserData::UserInventory->Gold(), 100 + found);
        ASSERT_EQ(UserData::UserDuration->m_fountain, DateTime::FromUnixSeconds(found));
        // The next child counts on from what the disk holds, which may be one more than was marked
        // as finished.
        finished = found;
    }
    munmap(shared, sizeof(int32_t));
}

TEST_F(UserDataTest, ASnapshotTellsWhatTheServerDoesNotDecide) {
    UserData::Init(m_account);
    UserData::LastSyncCameraRewardCount = 2;
    // Far beyond 64 bits, so the snapshot has to carry the count as text.
    UserData::UserInventory->Set(Gold, BigInt::Power(10, 30));
    At("2026-03-05T11:00:00Z");
    WebRequest::SyncData first, second;
    FillSnapshot(first);
    FillSnapshot(second);
    // The account holds stones too, but only the gold is sent, because the server itself decides
    // on stones.
    ASSERT_EQ(first.items.size(), 1u);
    EXPECT_EQ(first.items[0].count, "1" + std::string(30, '0'));
    EXPECT_EQ(first.cameraRewardCount, 2);
    // Filling the first snapshot took the count with it and set it back to 0, so the same rewards
    // are not reported twice. A snapshot that has been filled must therefore not be thrown away.
    EXPECT_EQ(second.cameraRewardCount, 0);
    EXPECT_EQ(UserData::LastSyncDate, DateTime::FromDate(2026, 3, 5, 11));
}

TEST_F(UserDataTest, WornPiecesLeaveTheFreeStockUntilItIsUsedUp) {
    // There is one free hat and three who wear one. The first takes it from the stock, which drops
    // to 0, the second finds none left and goes without, and the third keeps its own.
    m_account.userInventory.push_back({Hat, "1"});
    for (const char* uid : {"a", "b", "c"}) {
        ServerParameter::Character character;
        character.uid = uid;
        character.characterID = 1001;
        character.inventory = {Hat};
        m_account.userCharacter.push_back(character);
    }
    UserData::Init(m_account);
    const auto worn = [](const char* uid) { return UserData::UserCharacter->Get(uid)->m_inventory.size(); };
    EXPECT_EQ(UserData::UserInventory->GetCount(Hat), 0);
    EXPECT_EQ(worn("a"), 1u);
    EXPECT_EQ(worn("b"), 0u);
    EXPECT_EQ(worn("c"), 1u);
}

TEST_F(UserDataTest, InhabitantsCostMoreEachTime) {
    UserData::Init(m_account);
    // The prices come from the game's tables, so only their order is checked and no amount. Equal
    // prices would pass as well.
    const BigInt first = UserData::GetCharacterCreateCost(0);
    EXPECT_GT(first, 0);
    EXPECT_GE(UserData::GetCharacterCreateCost(3), first);
}

TEST_F(UserDataTest, RatesAreCutToWhatThePlayerSees) {
    // What is shown has one decimal of the largest unit of a thousand, and the rest is cut, not
    // rounded: 1099 is 1.0 thousand and 12345 is 12.3 thousand. Below 1000 nothing is lost.
    for (const auto& [rate, shown] :
         {std::pair(999, 999), {1'000, 1'000}, {1'099, 1'000}, {12'345, 12'300}, {1'234'567, 1'200'000}}) {
        UserData::RegenPerGold = rate;
        EXPECT_EQ(UserData::NormalizedRegenPerGold(), shown) << rate;
    }
}
}  // namespace
