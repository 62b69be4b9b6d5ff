/*
 * Checks that a plant's stage follows from the water it has received and that beds survive saving
 * and loading, even when the tables lack their plant.
 */
#include "player_test.h"

#include "player/plant_container.h"

namespace {
using PlantContainerTest = PlayerTest;

TEST_F(PlantContainerTest, GrowsAStageWithEnoughWater) {
    Rows<DSPlant>("Key,Type\n1,tulip");
    Rows<DSPlant_Setting>("Key,Level,NextRequiredEXP,Layer\n1,1,3,Seed\n1,2,4,Stem\n1,3,0,Bloom");
    PlantContainer plants;
    PlantData& plant = plants.Add(PlantData::Create("bed", 1, 0));
    // SetExp takes the total, and the steps add up: Stem begins at 3 and Bloom at 3 + 4 = 7.
    for (const auto& [exp, layer] : {std::pair(0, "Seed"), {2, "Seed"}, {3, "Stem"}, {6, "Stem"}, {7, "Bloom"}}) {
        EXPECT_TRUE(plant.SetExp(exp));
        EXPECT_EQ(plant.m_setting->Layer, layer) << exp;
        EXPECT_EQ(plant.IsMaxLevel(), exp == 7);
    }
    plants.Save();
    // Clearing first makes sure that the level comes from the save file. The reference to the old
    // plant is not used any more.
    plants.Clear();
    plants.Load();
    EXPECT_EQ(plants["bed"]->m_level, 3);
}

TEST_F(PlantContainerTest, KeepsABedWhosePlantNobodyKnows) {
    const Log::Capture quiet;
    PlantContainer plants;
    // Plant 9 has no row, so it gets no setting, but its id and its 5 points must not be lost.
    plants.Add(PlantData::Create("bed", 9, 5));
    plants.Save();
    plants.Load();
    EXPECT_EQ(plants["bed"]->m_plantId, 9);
    EXPECT_EQ(plants["bed"]->m_exp, 5);
    EXPECT_EQ(plants["bed"]->m_setting, nullptr);
}
}  // namespace
