/*
 * Checks that a row of the colour table reaches a whale's materials and its sea, and that it comes
 * off again. The fixture puts two rows into the table. Two of the tests build a small object from
 * a line of text and hand a row straight to its component. The other names row 1 as the player's
 * skin and makes real prefabs, which must have the colour without another call.
 */
#include "whale/whale_skin.h"

#include <gtest/gtest.h>

#include "../player/player_test.h"
#include "engine/picture/material.h"
#include "engine/picture/model_renderer.h"
#include "engine/picture/renderer.h"
#include "engine/picture/sea.h"
#include "engine/text_template.h"
#include "player/whale_deco.h"

namespace {
const glm::vec4 Red(1, 0, 0, 1), Green(0, 1, 0, 1), Blue(0, 0, 1, 1);

// A body of three stuffs.
class Patchwork : public Renderer {
public:
    void OnCreate() override {
        std::vector<std::shared_ptr<const Material>> stuffs;
        for (const char* name : {"Belly", "Skin", "SkinOfFins"}) {
            auto stuff = std::make_shared<Material>(name);
            // An alpha of 0.5 shows whose alpha wins. Row 1 gives none and row 2 gives 80, which
            // is 128/255 or about 0.502, yet both must end as red with exactly 0.5.
            stuff->SetColour(WhaleSkin::BASE_COLOR, {0.2f, 0.3f, 0.4f, 0.5f});
            stuffs.push_back(std::move(stuff));
        }
        ResetMaterials(std::move(stuffs));
    }
};
REGISTER_COMPONENT(Patchwork);

class WhaleSkinTest : public PlayerTest {
protected:
    WhaleSkinTest() {
        Rows<DSWhale_Color>(
            "Key,Color,Environment_Base,Environment_Deep\n1,FF0000,00FF00,0000FF\n2,FF000080,0000FF,FF0000");
    }
    static const DSWhale_Color& Color(int32_t key) { return *RowOf<DSWhale_Color>(key); }
    // Goes before the prefab is made, because the tests look at its colours right after
    // CreateFrom.
    static void Wear(int32_t key) { UserData::UserWhaleDeco->m_skinID = key; }
    static SceneObject& Build(const char* text) { return *Template::Parse(text, "test")->Build(); }
};

TEST_F(WhaleSkinTest, ColoursTheMaterialsThatItNamesAndLeavesThemAsOpaqueAsTheyWere) {
    const glm::vec4 own(0.2f, 0.3f, 0.4f, 0.5f), red(1, 0, 0, 0.5f);
    const struct {
        const char* fields;
        std::vector<glm::vec4> seen;
    } cases[]{{"materialName=Skin", {own, red, red}}, {"index=0", {red, own, own}}, {"index=3", {own, own, own}}};
    for (const auto& [fields, seen] : cases) {
        SceneObject& whale = Build(("Whale  Patchwork  WhaleSkin " + std::string(fields)).c_str());
        auto& skin = whale.Need<WhaleSkin>();
        const auto colours = [&] {
            std::vector<glm::vec4> found;
            for (int i = 0; i < 3; ++i)
                found.push_back(whale.Need<Renderer>().SharedMaterial(i).Colour(WhaleSkin::BASE_COLOR));
            return found;
        };
        for (const int32_t key : {1, 2}) {
            skin.SetColor(Color(key));
            EXPECT_EQ(colours(), seen) << fields << " " << key;
            EXPECT_EQ(skin.m_skinID, key);
        }
        DSWhale_Color unreadable;
        // No colour can be read from this, so both the red and the number 2 of the last good row
        // have to stay.
        unreadable.Color = "reddish";
        skin.SetColor(unreadable);
        EXPECT_EQ(colours(), seen);
        EXPECT_EQ(skin.m_skinID, 2);
        skin.ResetColor();
        EXPECT_EQ(colours(), std::vector<glm::vec4>(3, own));
        EXPECT_EQ(skin.m_skinID, 0);
    }
}

TEST_F(WhaleSkinTest, EveryWhaleAndEverySeaWearsTheColourFromTheFirstMoment) {
    Wear(1);
    for (const char* path :
         {"Prefab/Whale/Whale1", "Prefab/Whale/Whale2", "Prefab/Whale/Whale3", "Prefab/Whale/Small"}) {
        SceneObject* whale = CreateFrom(path);
        int skins = 0;
        for (const Renderer* part : whale->GetAllInChildren<Renderer>(true))
            for (int i = 0; i < part->MaterialCount(); ++i)
                if (part->SharedMaterial(i).Name() == "Skin") {
                    EXPECT_EQ(part->SharedMaterial(i).Colour(WhaleSkin::BASE_COLOR), Red) << path;
                    ++skins;
                }
        EXPECT_EQ(skins, 2) << path;  // its body, and the lips of its blowhole
        whale->Destroy();
    }
    for (const char* mood : {"Default_aos", "Sunset", "Night", "Cherry"}) {
        SceneObject* air = CreateFrom("VolumeProfile/Main/" + std::string(mood));
        const Material& water = air->GetInChildren<Sea>()->SharedMaterial();
        // Row 1 has 00FF00 as its base and 0000FF as its deep colour, so green and blue can't be
        // mixed up unnoticed.
        EXPECT_EQ(water.Colour("_Base"), Green) << mood;
        EXPECT_EQ(water.Colour("_Deep"), Blue) << mood;
        air->Destroy();
    }
}

TEST_F(WhaleSkinTest, ATintThatCannotBeReadLeavesOnlyItsOwnPartOfTheSea) {
    SceneObject& water = Build("Water  Sea base=#ff0000 deep=#ff0000  WhaleSkinEnvironment");
    DSWhale_Color half;
    // The base can't be read and stays the red that the sea was built with, while the deep colour
    // beside it still turns blue.
    half.Environment_Base = "?";
    half.Environment_Deep = "0000FF";
    auto& dye = water.Need<WhaleSkinEnvironment>();
    dye.SetColor(half);
    EXPECT_EQ(water.Need<Sea>().SharedMaterial().Colour("_Base"), Red);
    EXPECT_EQ(water.Need<Sea>().SharedMaterial().Colour("_Deep"), Blue);
    dye.ResetColor();
    EXPECT_EQ(water.Need<Sea>().SharedMaterial().Colour("_Deep"), Red);
}
}  // namespace
