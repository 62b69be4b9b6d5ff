/*
 * Checks what a new character costs as the population grows. The table rows and settings are small
 * and made up here, so the expected prices hang on nothing else. The residents and children are
 * loaded first, then the cost is asked for, and last a capability lowers it.
 */
#include "player_test.h"

#include "common/wire/server_parameter.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/user_population.h"

namespace {
using UserPopulationTest = PlayerTest;

TEST_F(UserPopulationTest, EachInhabitantMakesTheNextDearer) {
    Rows<DSCharacter>("Key,Type\n1,Sunny");
    Rows<DSCapability>("Key,CapabilityGroup,CapabilityType,Base\n1,character,decrease_create_cost,100");
    Settings("DummyChildrenCount,3\nDefaultCharacterUnlockCost,25\nCharacterUnlockRatio,250\nCharacterUnlockItemID,4");
    UserData::UserChildren->Load({});
    EXPECT_EQ(UserData::GetCharacterCreateCost(), 25) << "those who only play cost nothing";

    // Two residents and one child make a population of 3, though DummyChildrenCount is also 3. The
    // price rises from 25 to 200.
    UserData::UserCharacter->Load({{.uid = "a", .characterID = 1}, {.uid = "b", .characterID = 1}});
    UserData::UserChildren->Load({{"c", "Cy", 1, "2026-03-06T00:00:00Z"}});
    EXPECT_EQ(UserData::PopulationCount(), 3);
    EXPECT_EQ(UserData::GetCharacterCreateCost(), 8 * 25) << "the ratio counts in whole steps";
    // An increase of 20 in decrease_create_cost takes a fifth off: 200 becomes 160.
    UserData::UserCapability->Increase(1, 20);
    EXPECT_EQ(UserData::GetCharacterCreateCost(), 160);
}
}  // namespace
