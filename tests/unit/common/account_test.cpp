/*
 * Checks what FillQuests, NewAccount and NewAccountAfterTutorial put into an account by reading
 * the result back, mostly through Inventory::Count. Each test first loads the shared
 * TableDataManager and stops if that fails, since what follows relies on table data. The creation
 * date is fixed, so the results do not hang on the day the tests run.
 */
#include <set>

#include <gtest/gtest.h>

#include "common/account/inventory.h"
#include "common/account/new_account.h"
#include "common/account/quests.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"

TEST(Account, QuestsTakeTheSlotsThatLevelsOpenAndExtraOnes) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    struct Case {
        int32_t level, extraSlots;
        size_t quests;
    };
    // Levels 1 and 2 give two quests, level 3 gives three and level 5 gives four. Extra slots come
    // on top, so level 5 with 2 extra ends at 4 + 2 = 6.
    for (const auto& [level, extraSlots, quests] : {Case{1, 0, 2}, {2, 0, 2}, {3, 0, 3}, {5, 0, 4}, {5, 2, 6}}) {
        WebResponse::UserAccount account{.increaseQuestSlot = extraSlots, .level = level};
        FillQuests(account);
        EXPECT_EQ(account.userQuest.size(), quests) << level;
        EXPECT_EQ(account.increaseQuestSlot, extraSlots) << "the game counts those of the level by itself";
    }
}

// What the player arranges in the tutorial is there from the beginning.
TEST(Account, NewPlayersHaveOneResidentWithHatAndFriend) {
    constexpr int32_t Hat = 2012016, Chick = 4011001;
    ASSERT_TRUE(TableDataManager::Instance().Load());
    const WebResponse::UserAccount account = NewAccount("ann", DateTime::FromDate(2026, 5, 1));
    ASSERT_EQ(account.userCharacter.size(), 1u);
    const ServerParameter::Character& first = account.userCharacter.front();
    EXPECT_EQ(std::ranges::count(first.inventory, Hat), 1);
    // The hat lies in the resident's own inventory, and the count over the whole account must
    // still be one: neither missed there nor given a second time elsewhere.
    EXPECT_EQ(Inventory::Count(account, Hat), 1);
    EXPECT_EQ(first.partsUnlockField, ServerParameter::Character::PartsField::Head);
    EXPECT_EQ(first.friendID, Chick);
    EXPECT_EQ(account.completedGuideField, 0);
}

TEST(Account, NewPlayersCanDressTheWhaleAtOnce) {
    constexpr int32_t OceanBlue = 3111001, Lantern = 3211001, Palm = 3211003;
    ASSERT_TRUE(TableDataManager::Instance().Load());
    const WebResponse::UserAccount account = NewAccount("ann", DateTime::FromDate(2026, 5, 1));
    EXPECT_EQ(Inventory::Count(account, OceanBlue), 1);
    EXPECT_EQ(Inventory::Count(account, Lantern), 2);
    EXPECT_EQ(Inventory::Count(account, Palm), 1);
}

TEST(Account, NewPlayersCanFurnishTheAquarium) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    // Counts kinds, not pieces: a row adds one however many of it the account holds.
    const auto owned = [](const WebResponse::UserAccount& account, auto& table) {
        return std::ranges::count_if(table, [&](const auto& row) { return Inventory::Count(account, row.Key()) > 0; });
    };
    const auto& pets = TableDataManager::TableOf<DSAquarium_Pet>();
    const auto& props = TableDataManager::TableOf<DSAquarium_Prop>();
    const WebResponse::UserAccount first = NewAccount("ann", DateTime::FromDate(2026, 5, 1));
    EXPECT_EQ(owned(first, pets), 1);
    EXPECT_EQ(owned(first, props), 1);
    EXPECT_EQ(Inventory::Count(first, GameSetting::Int("DefaultAquariumSoundID")), 1);

    const WebResponse::UserAccount later = NewAccountAfterTutorial("ann", DateTime::FromDate(2026, 5, 1));
    const auto* bowl = TableDataManager::GetData<DSAquarium>(GameSetting::Int("DefaultAquariumID"));
    EXPECT_GT(owned(later, pets), bowl->DefaultAquaPetSize);
    EXPECT_GT(owned(later, props), bowl->DefaultPropSize);
    // Equal sets mean that each PathType in the table has at least one owned pet. A new PathType
    // in the table fails here until NewAccountAfterTutorial also gives a pet that has it.
    std::set<std::string> ways, known;
    for (const DSAquarium_Pet& pet : pets) {
        ways.insert(pet.PathType);
        if (Inventory::Count(later, pet.Key()) > 0) known.insert(pet.PathType);
    }
    EXPECT_EQ(known, ways);
}
