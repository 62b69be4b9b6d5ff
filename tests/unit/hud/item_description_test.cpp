/*
 * Checks the text that tells a player where an item or a helper comes from. An item's text starts
 * with its own line, and the sources follow until the player has one. SetUp starts an account past
 * the tutorial and empties the residents' inventories; Of looks an item up in the tables and
 * returns the finished text.
 */
#include "hud/item_description.h"

#include "../ui/screen_test.h"
#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"

namespace {
class ItemDescriptionTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        // What a resident holds counts as owned and would cut the sources from the text.
        for (CharacterData& resident : UserData::UserCharacter->GetAll()) resident.m_inventory.clear();
    }
    static std::string Of(int32_t item) { return ItemDescription(*TableDataManager::GetData<DSItem>(item)); }
};

TEST_F(ItemDescriptionTest, SaysWhatGivesAThingUntilThePlayerHasOne) {
    constexpr int32_t Moustache = 2022005, HeartCheeks = 2022006, NightCap = 2012004, Anchor = 3211012;
    EXPECT_EQ(Of(Moustache), "For a new view of things.\nIn the shop: Wardrobe Box");
    const auto& wishes = TableDataManager::TableOf<DSWhale_Questlist>();
    const auto wish = std::ranges::find(wishes, NightCap, &DSWhale_Questlist::RewardItemID);
    ASSERT_NE(wish, wishes.end());
    const auto nightCap = [&](const char* comes) {
        // The level comes from the wish's own Value, so the nursery line follows the table.
        return fmt::format("A present from a friend at work.\n{}\nNursery: worker reaches level {}", comes,
                           (*wish).Value);
    };
    EXPECT_EQ(Of(NightCap), nightCap("For a later wish of the whale:"));
    // With the wish loaded as a quest only the middle line changes, from a later wish to this one.
    UserData::UserQuest->Load({{(*wish).Key()}});
    EXPECT_EQ(Of(NightCap), nightCap("For this wish of the whale:"));
    EXPECT_EQ(Of(Anchor), "Only the sea has such a thing.\nIn exchange for: Drift Bottle");
    EXPECT_EQ(Of(HeartCheeks), "For a new view of things.\nThe season's last present");
    UserData::UserInventory->Set(Moustache, 1);
    EXPECT_EQ(Of(Moustache), "For a new view of things.");
    (*UserData::UserCharacter->GetAll().begin()).m_inventory = {NightCap};
    // UserInventory has no NightCap here; the resident's copy alone ends the list of sources.
    EXPECT_EQ(Of(NightCap), "A present from a friend at work.");
}

TEST_F(ItemDescriptionTest, SaysWhatBringsAHelper) {
    constexpr int32_t Chirpy = 4011001, Dawdle = 4011003;
    const auto of = [](int32_t kind) { return HelperDescription(*TableDataManager::GetData<DSNpc>(kind)); };
    EXPECT_EQ(of(Chirpy), "Follows anybody who is kind.");
    EXPECT_EQ(of(Dawdle), "On the way since yesterday.\nIn exchange for: Lettuce Leaf x5");
}
}  // namespace
