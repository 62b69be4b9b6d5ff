/*
 * Checks that aquarium bowls keep their pets, props and sound through a save, and that their room
 * grows by level. Load takes the bowls and their levels as arguments and the contents from what
 * Save wrote before.
 */
#include "player_test.h"

#include "common/wire/server_parameter.h"
#include "player/aquarium_container.h"

namespace {
struct AquariumContainerTest : PlayerTest {
    AquariumContainerTest() {
        Rows<DSAquarium>("Key,DefaultAquaPetSize,DefaultPropSize\n1,2,3\n2,1,1");
        Rows<DSAquarium_Setting>("Key,Level,IncreaseAquaPetSize,IncreasePropSize\n1,1,2,1\n1,2,1,2\n1,3,0,4");
        Settings("DefaultAquariumSoundID,51");
    }
};

TEST_F(AquariumContainerTest, KeepsWhatIsInTheBowls) {
    AquariumContainer bowls;
    bowls.Load({{1, 1}, {2, 1}});
    EXPECT_EQ(bowls.m_soundID, 51);
    bowls.m_soundID = 52;
    bowls[1]->m_pet.m_datas.Set(60, 2);
    bowls[2]->m_pet.m_datas.Set(61, 1);
    for (int i = 0; i < 3; ++i) {
        const auto prop = std::make_shared<PropBase>();
        prop->m_guid = std::to_string(i);
        prop->m_position.y = static_cast<float>(i);
        // Props "0" and "2" are of kind 70 and prop "1" is of kind 71, hence the count of 2 for
        // kind 70 below.
        bowls[1]->m_deco.m_datas.Add(70 + i % 2, prop);
    }
    bowls.Save();

    AquariumContainer again;
    // Level 3 is given here although bowl 1 was saved at level 1: the argument wins.
    again.Load({{1, 3}, {2, 1}});
    EXPECT_EQ(again.m_soundID, 52);
    EXPECT_EQ(again[1]->Level, 3);
    EXPECT_EQ(again[1]->GetActivePetCount(60), 2);
    EXPECT_EQ(again[1]->GetActiveDecoCount(70), 2);
    EXPECT_EQ(again[1]->m_deco.m_datas.Find("2")->m_position.y, 2);
    EXPECT_EQ(again.TotalActivePets(), 3);
    EXPECT_EQ(again.TotalActiveProps(), 3);

    again[1]->m_deco.m_datas.clear();
    again.Save();
    // This container still holds the three old props in memory, so Load must replace them and not
    // add to them.
    bowls.Load({{1, 1}, {2, 1}});
    EXPECT_EQ(bowls.TotalActiveProps(), 0);
}

TEST_F(AquariumContainerTest, GrowsWithItsLevel) {
    const auto bowl = AquariumData::Create(1, 1);
    // The setting row of a level is the step out of it: leaving level 1 adds 2 pets and 1 prop, so
    // 2 and 3 become 4 and 4. After the third step no row is left, and another LevelUp changes
    // nothing.
    for (const auto& [pets, props, next] : {std::tuple(2, 3, 1), {4, 4, 2}, {5, 6, 3}, {5, 10, 0}, {5, 10, 0}}) {
        EXPECT_EQ(bowl->GetPetSlotSize(), pets) << bowl->Level;
        EXPECT_EQ(bowl->GetDecoSlotSize(), props) << bowl->Level;
        EXPECT_EQ(bowl->GetNextSetting() ? bowl->GetNextSetting()->Level : 0, next) << bowl->Level;
        bowl->LevelUp();
    }
    EXPECT_EQ(bowl->Level, 4);
    EXPECT_TRUE(AquariumData::Create(2, 1)->IsMaxLevel()) << "a bowl that can't be enlarged";
}
}  // namespace
